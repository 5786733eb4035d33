#include "content/pack/Picture.h"

#include <algorithm>
#include <cmath>

namespace pack {

namespace {

// Below this, dividing by the alpha has left too little of the true colour.
constexpr int FAINT = 8;

}  // namespace

Picture::Picture(int width, int height)
    : width_(width), height_(height), pixels_(static_cast<std::size_t>(width) * height) {}

Box Picture::visibleBox() const {
    int left = width_, top = height_, right = -1, bottom = -1;
    for (int y = 0; y < height_; ++y) {
        for (int x = 0; x < width_; ++x) {
            if (at(x, y).alpha == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = y;
        }
    }
    if (right < 0) return {0, 0, 1, 1};
    return {left, top, right - left + 1, bottom - top + 1};
}

void Picture::copy(const Picture& other, const Box& from, int x, int y) {
    for (int line = 0; line < from.height; ++line)
        std::copy_n(&other.at(from.x, from.y + line), from.width, &at(x, y + line));
}

void Picture::bleed() {
    // A flood from all visible pixels at once: each pixel learns its colour from the one before it.
    std::vector<int> edge;
    std::vector<char> known(pixels_.size());
    for (std::size_t i = 0; i < pixels_.size(); ++i) {
        known[i] = pixels_[i].alpha >= FAINT;
        if (known[i]) edge.push_back(static_cast<int>(i));
    }
    for (std::size_t next = 0; next < edge.size(); ++next) {
        const int from = edge[next];
        const int x = from % width_, y = from / width_;
        const auto spread = [&](bool inside, int to) {
            if (!inside || known[to]) return;
            known[to] = true;
            const std::uint8_t alpha = pixels_[to].alpha;
            pixels_[to] = pixels_[from];
            pixels_[to].alpha = alpha;
            edge.push_back(to);
        };
        spread(x > 0, from - 1);
        spread(x + 1 < width_, from + 1);
        spread(y > 0, from - width_);
        spread(y + 1 < height_, from + width_);
    }
}

Picture Picture::silhouette(int farther) const {
    Picture grown(width_ + 2 * farther, height_ + 2 * farther);
    for (Pixel& pixel : grown.pixels_) pixel = {255, 255, 255, 0};
    const auto spread = [&](int x, int y, std::uint8_t alpha) {
        for (int down = -farther; down <= farther; ++down) {
            for (int across = -farther; across <= farther; ++across) {
                const double inside = farther + 0.5 - std::hypot(across, down);
                const auto reached =
                    static_cast<std::uint8_t>(std::clamp(inside, 0.0, 1.0) * alpha);
                std::uint8_t& there = grown.at(x + farther + across, y + farther + down).alpha;
                there = std::max(there, reached);
            }
        }
    };
    // Pixels in the midst of equal ones reach no farther than their neighbours.
    const auto alphaAt = [&](int x, int y) {
        return x < 0 || y < 0 || x >= width_ || y >= height_ ? 0 : at(x, y).alpha;
    };
    for (int y = 0; y < height_; ++y) {
        for (int x = 0; x < width_; ++x) {
            const std::uint8_t alpha = at(x, y).alpha;
            std::uint8_t& own = grown.at(x + farther, y + farther).alpha;
            own = std::max(own, alpha);
            if (alpha > std::min({alphaAt(x - 1, y), alphaAt(x + 1, y), alphaAt(x, y - 1),
                                  alphaAt(x, y + 1)})) {
                spread(x, y, alpha);
            }
        }
    }
    return grown;
}

}  // namespace pack
