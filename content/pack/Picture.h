#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace pack {

struct Box {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

struct Pixel {
    std::uint8_t red = 0;
    std::uint8_t green = 0;
    std::uint8_t blue = 0;
    std::uint8_t alpha = 0;
};

/// A picture in memory, with straight alpha.
class Picture {
public:
    Picture() = default;
    Picture(int width, int height);

    int width() const { return width_; }
    int height() const { return height_; }
    Pixel& at(int x, int y) { return pixels_[static_cast<std::size_t>(y) * width_ + x]; }
    const Pixel& at(int x, int y) const {
        return pixels_[static_cast<std::size_t>(y) * width_ + x];
    }
    const Pixel* row(int y) const { return &at(0, y); }

    /// The smallest box around all that is visible; one pixel when nothing is.
    Box visibleBox() const;

    /// Copies the part `from` of the other picture to this place.
    void copy(const Picture& other, const Box& from, int x, int y);

    /// Gives transparent pixels the colour of the nearest visible ones, so that filtering between
    /// them shows no dark rim.
    void bleed();

    /// The white silhouette, which reaches so many pixels farther; the picture grows with it.
    Picture silhouette(int farther) const;

private:
    int width_ = 0;
    int height_ = 0;
    std::vector<Pixel> pixels_;
};

/// A private chunk for a PNG, placed before the picture's data.
struct Chunk {
    std::string type;
    std::string bytes;
};

std::string toPng(const Picture& picture, const Chunk& chunk = {});

/// Drops the alpha, so the picture should be opaque.
std::string toJpeg(const Picture& picture, int quality);

}  // namespace pack
