#pragma once

#include <memory>
#include <string>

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
    PieceLook();
    ~PieceLook();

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

namespace Look {
inline constexpr platform::Property<PieceLook> ALPHA{
    "alpha", [](const PieceLook& look) { return look.alpha; },
    [](PieceLook& look, double value) { look.alpha = value; }};
inline constexpr platform::Property<PieceLook> PRESENCE{
    "presence", [](const PieceLook& look) { return look.presence; },
    [](PieceLook& look, double value) { look.presence = value; }};
inline constexpr platform::Property<PieceLook> FACING{
    "facing", [](const PieceLook& look) { return look.facing; },
    [](PieceLook& look, double value) { look.facing = value; }};
inline constexpr platform::Property<PieceLook> SIZE{
    "size", [](const PieceLook& look) { return look.size; },
    [](PieceLook& look, double value) { look.size = value; }};
inline constexpr platform::Property<PieceLook> STRETCH{
    "stretch", [](const PieceLook& look) { return look.stretch; },
    [](PieceLook& look, double value) { look.stretch = value; }};
inline constexpr platform::Property<PieceLook> HEIGHT{
    "height", [](const PieceLook& look) { return look.height; },
    [](PieceLook& look, double value) { look.height = value; }};
inline constexpr platform::Property<PieceLook> SATURATION{
    "saturation", [](const PieceLook& look) { return look.saturation; },
    [](PieceLook& look, double value) { look.saturation = value; }};
}  // namespace Look

}  // namespace quill
