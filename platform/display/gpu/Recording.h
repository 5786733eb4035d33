#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <memory>
#include <vector>

#include "platform/data/Vectors.h"
#include "platform/display/gpu/GpuTexture.h"

namespace platform {

/// Whole pixels of a render target, from the top left corner.
struct Box {
    int left = 0, top = 0, right = 0, bottom = 0;

    int width() const { return right - left; }
    int height() const { return bottom - top; }
    bool isEmpty() const { return left >= right || top >= bottom; }
    bool operator==(const Box&) const = default;
};

inline Box intersect(const Box& a, const Box& b) {
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
            std::min(a.bottom, b.bottom)};
}

/// A corner as the GPU reads it: a pixel of the target, a place in the texture, and the colour
/// (red in the lowest byte), multiplied by alpha, that multiplies the picture's.
struct alignas(16) Vertex {
    float x, y;
    TexturePoint spot;
    std::uint32_t color;
};

/// Four corners on the way round.
using Patch = std::array<Vertex, 4>;
static_assert(sizeof(Patch) == 64);

inline double areaOf(Four sides) {
    return double(sides[2] - sides[0]) * double(sides[3] - sides[1]);
}

/// What a patch needs of the GPU. Each takes time; one that isn't needed does no harm.
namespace Need {
inline constexpr unsigned PICTURE = 1;   // else it has one colour, or several that blend
inline constexpr unsigned TONE = 2;      // that colour isn't plain white
inline constexpr unsigned BLENDING = 4;  // something shines through
inline constexpr unsigned BETWEEN = 8;   // colours between those of the picture's pixels
inline constexpr unsigned SMALLER = 16;  // smaller copies of the picture
}  // namespace Need

enum class Shader : std::uint8_t { PLAIN, RECOLORING, BLURRING, GLOWING, VEILING };

/// Numbers for a shader, as many as a matrix has.
using Settings = std::array<float, 16>;

/// How strokes differ from plain ones.
struct Style {
    Shader shader = Shader::PLAIN;
    Settings settings{};
    bool clipped = false;
    Box clip;
};

/// What must be the same for patches that are drawn at once.
struct Brush {
    unsigned texture = 0;
    unsigned style = 0;  // an index; 0 is plain

    bool operator==(const Brush& other) const {
        return std::bit_cast<std::uint64_t>(*this) == std::bit_cast<std::uint64_t>(other);
    }
};

struct Stroke {
    Brush brush;
    unsigned needs = 0;
    std::uint32_t first = 0;
    std::uint32_t count = 0;
};

/// The strokes that fill one render target; 0 is the screen.
struct Pass {
    unsigned framebuffer = 0;
    int width = 0;
    int height = 0;
    std::vector<Stroke> strokes;

    double area() const { return double(width) * height; }
};

/// Collects patches and joins those that the GPU can draw at once.
class Recording {
public:
    void clear();

    /// A pass may lie within another, which goes on afterwards. Inner ones are played first.
    void beginPass(unsigned framebuffer, int width, int height);
    void endPass();
    const Pass& pass() const { return passes_[open_.back()]; }

    /// Room for a patch that reaches so far: left, top, right, bottom.
    Patch& add(const Brush& brush, unsigned needs, Four sides) {
        if (!stroke_ || stroke_->brush != brush) {
            begin(brush, needs);
        } else if (stroke_->needs != needs) {
            adapt(needs, areaOf(sides));
        } else {
            lastFull_ = count_;
        }
        if (count_ == room_) grow();
        return patches_[count_++];
    }
    /// Nothing that was drawn in this pass is seen any more.
    void cover();

    unsigned keep(const Style& style);
    const Style& style(unsigned index) const { return styles_[index]; }

    int passCount() const { return static_cast<int>(order_.size()); }
    const Pass& played(int index) const { return passes_[order_[index]]; }
    const Patch* patches() const { return patches_.get(); }
    std::size_t patchCount() const { return count_; }

private:
    void begin(const Brush& brush, unsigned needs);
    void adapt(unsigned needs, double area);
    void grow();
    void close();
    bool isLarge() const;

    // Nothing here gives its memory back: the next frame needs as much.
    std::unique_ptr<Patch[]> patches_;
    std::size_t count_ = 0;
    std::size_t room_ = 0;
    std::vector<Pass> passes_;
    std::size_t passesUsed_ = 0;
    std::vector<std::size_t> open_;
    std::vector<std::size_t> order_;
    std::vector<Style> styles_;

    // The stroke that grows, and the patches at its end that need less than it has.
    Stroke* stroke_ = nullptr;
    std::size_t lastFull_ = 0;
    std::size_t tail_ = 0;
    unsigned tailNeeds_ = 0;
    double tailArea_ = 0;
};

}  // namespace platform
