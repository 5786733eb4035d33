#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>

namespace platform {

class Filter;

/// Changes how an object and all inside it look. One an object; those of parents come on top. A
/// filter may be changed while it is in use, and is seen changed in the next frame.
class Filter {
public:
    virtual ~Filter() = default;

    /// Grows with every change, so that a drawn result can be kept until then.
    int version() const { return version_; }

protected:
    void changed() { ++version_; }

private:
    int version_ = 0;
};

/// Multiplies and shifts colours. Adjustments add up in the order in which they are made.
class ColorFilter : public Filter {
public:
    void reset();
    void adjustBrightness(double amount);  // -1 black, 1 white
    void adjustSaturation(double amount);  // -1 grey, 0 as it is, 1 strong
    void adjustContrast(double amount);    // -1 flat grey, 1 strong
    void tint(std::uint32_t rgb, double amount);

    /// Four rows (red, green, blue, alpha) of five: factors of the four, and a part of full light.
    const std::array<float, 20>& matrix() const { return matrix_; }

private:
    void apply(const std::array<float, 20>& adjustment);

    std::array<float, 20> matrix_ = {1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0};
};

/// Surrounds the object with light of one colour.
class GlowFilter : public Filter {
public:
    GlowFilter(std::uint32_t rgb, double alpha = 1, double blur = 1, double resolution = 0.5)
        : rgb(rgb), alpha(alpha), blur(blur), resolution(resolution) {}

    const std::uint32_t rgb;
    const double alpha, blur, resolution;
    /// Whether the light is drawn once and kept, whatever happens inside the object.
    bool cached = false;
};

/// Draws the object as one picture: a figure that is half transparent then shows no joints. One
/// colour of it may stay whole.
class FlatFilter : public Filter {
public:
    explicit FlatFilter(std::optional<std::uint32_t> whole = {}) : whole(whole) {}

    const std::optional<std::uint32_t> whole;
};

}  // namespace platform
