#pragma once

#include <cstdint>

#include "platform/tween/Ease.h"

namespace quill {

/// How a view comes or goes.
struct Fade {
    double seconds;
    platform::Ease ease = platform::Ease::LINEAR;
};

namespace Fades {
inline constexpr Fade LOADING_SCREEN{0.25, platform::Ease::SINE_IN};
inline constexpr Fade SYNCING_SCREEN{0.15};
inline constexpr Fade SYNCING_SCREEN_OUT{0.075};
inline constexpr Fade STANDARD{0.1};
inline constexpr Fade STANDARD_OUT{0.065};
}  // namespace Fades

/// Black over everything beneath: how dark, and in which time it gets so.
struct Shroud {
    double seconds;
    double alpha;
};

namespace Shrouds {
inline constexpr Shroud LOADING_SCREEN{0, 0.5};
inline constexpr Shroud SYNCING_SCREEN{0, 0.7};
inline constexpr Shroud FADE_IN{0.35, 0.4};
inline constexpr Shroud INVISIBLE{0, 0.0001};  // it only takes touches
inline constexpr Shroud STANDARD{0, 0.4};
inline constexpr Shroud DARK{0, 0.65};
inline constexpr Shroud BLACK{0, 1};
inline constexpr Shroud LIGHT{0, 0.15};
inline constexpr Shroud POPUP{0, 0.3};
}  // namespace Shrouds

/// The colours of letters: white ones with a brown border on enamel, brown ones on a page.
namespace Letters {
inline constexpr std::uint32_t WHITE = 0xFFFFFF;
inline constexpr std::uint32_t BROWN = 0x6B4626;
inline constexpr std::uint32_t PALE = 0x94704A;  // for jokes, which nobody has to read
inline constexpr std::uint32_t YELLOW = 0xFFD83A;
inline constexpr std::uint32_t HELP = 0x56CDFF;
}  // namespace Letters

/// What a button sounds like, after it has done its work.
namespace ClickSounds {
inline constexpr const char* CONFIRM = "ui_confirm_2";
inline constexpr const char* NAVIGATE = "click_in";
inline constexpr const char* BACK = "click_out";
inline constexpr const char* NONE = nullptr;
}  // namespace ClickSounds

}  // namespace quill
