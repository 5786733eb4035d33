// What the start-up maps from the platform's side.

#include "framework/injector/ClassInfo.h"
#include "platform/data/Random.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"

namespace client {

#define MAPPED(Class)                               \
    template <>                                     \
    const ClassInfo& classInfo<platform::Class>() { \
        static constexpr ClassInfo info{#Class};    \
        return info;                                \
    }

MAPPED(Clock)
MAPPED(Random)
MAPPED(Tweener)

}  // namespace client
