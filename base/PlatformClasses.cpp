// What comes from the platform's side.

#include "base/ClassInfo.h"
#include "base/FastEventBus.h"
#include "platform/data/Random.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"

namespace quill {

// The platform classes below put only a name into their ClassInfo, no way to make them, so an
// Injector must be given their instances before anyone asks for them.
INJECTABLE(FastEventBus)

#define MAPPED(Class)                               \
    template <>                                     \
    const ClassInfo& classInfo<platform::Class>() { \
        static constexpr ClassInfo info{#Class};    \
        return info;                                \
    }

MAPPED(Clock)
MAPPED(Random)
MAPPED(Tweener)

}  // namespace quill
