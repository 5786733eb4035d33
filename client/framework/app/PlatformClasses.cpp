// What the start-up maps from the platform's side.

#include "base/ClassInfo.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/display/Display.h"
#include "platform/net/Network.h"
#include "platform/sound/SoundDevice.h"
#include "platform/text/Font.h"

namespace quill {

#define MAPPED(Class)                               \
    template <>                                     \
    const ClassInfo& classInfo<platform::Class>() { \
        static constexpr ClassInfo info{#Class};    \
        return info;                                \
    }

MAPPED(Display)
MAPPED(Fonts)
MAPPED(NativeStage)
MAPPED(Network)
MAPPED(Runtime)
MAPPED(SoundDevice)

}  // namespace quill
