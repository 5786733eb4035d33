#pragma once

#include <memory>
#include <string_view>

#include "platform/tween/Property.h"

namespace platform {
class ColorFilter;
}

namespace quill {

/// What effects do to the colours of a figure.
enum class PieceTint { NONE, STUNNED, FROZEN };

/// The looks of a figure that change smoothly.
class PieceLook {
public:
    double alpha = 1;
    double presence = 1;  // less lets the player see who stands behind
    double facing = 1;    // from -1 to 1: it turns like a sheet of paper
    double size = 1;      // grows while the piece is selected
    double stretch = 1;   // taller and narrower, or the other way round
    double height = 0;    // above the ground, in design points
    double saturation = 1;
    PieceTint tint = PieceTint::NONE;

    /// None while the figure has its own colours.
    std::shared_ptr<platform::ColorFilter> filter();

private:
    std::shared_ptr<platform::ColorFilter> filter_;
};

/// One of those numbers, for tweens.
template <double PieceLook::*NUMBER>
constexpr platform::Property<PieceLook> lookProperty(std::string_view name) {
    return {name, [](const PieceLook& look) { return look.*NUMBER; },
            [](PieceLook& look, double value) { look.*NUMBER = value; }};
}

namespace Look {
inline constexpr auto ALPHA = lookProperty<&PieceLook::alpha>("alpha");
inline constexpr auto PRESENCE = lookProperty<&PieceLook::presence>("presence");
inline constexpr auto FACING = lookProperty<&PieceLook::facing>("facing");
inline constexpr auto SIZE = lookProperty<&PieceLook::size>("size");
inline constexpr auto STRETCH = lookProperty<&PieceLook::stretch>("stretch");
inline constexpr auto HEIGHT = lookProperty<&PieceLook::height>("height");
inline constexpr auto SATURATION = lookProperty<&PieceLook::saturation>("saturation");
}  // namespace Look

}  // namespace quill
