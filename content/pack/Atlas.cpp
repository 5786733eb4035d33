#include "content/pack/Atlas.h"

#include <algorithm>
#include <numeric>
#include <optional>
#include <stdexcept>

namespace pack {

namespace {

// Every graphics card and phone of the last ten years takes this much.
constexpr int LARGEST = 4096;

/// Fills a sheet from the top, always where the next box ends highest.
class Skyline {
public:
    Skyline(int width, int height) : height_(height), tops_(width, 0) {}

    std::optional<Box> place(int width, int height) {
        const int columns = static_cast<int>(tops_.size());
        int bestX = -1, bestTop = height_ - height + 1;
        for (int x = 0; x + width <= columns;) {
            const auto highest = std::max_element(tops_.begin() + x, tops_.begin() + x + width);
            if (*highest < bestTop) {
                bestTop = *highest;
                bestX = x;
            }
            // Nothing that still covers the highest column can lie better.
            x = std::max(x + 1, static_cast<int>(highest - tops_.begin()) + 1);
        }
        if (bestX < 0) return std::nullopt;
        std::fill_n(tops_.begin() + bestX, width, bestTop + height);
        return Box{bestX, bestTop, width, height};
    }

private:
    int height_;
    std::vector<int> tops_;
};

std::vector<std::size_t> tallestFirst(const std::vector<Region>& regions) {
    std::vector<std::size_t> order(regions.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(), [&](std::size_t a, std::size_t b) {
        const Box &one = regions[a].place, &other = regions[b].place;
        return std::pair(one.height, one.width) > std::pair(other.height, other.width);
    });
    return order;
}

/// Gives back the height that is used, or nothing when the sheet is too small.
std::optional<int> placeAll(std::vector<Region>& regions, int size, int gap) {
    Skyline skyline(size - gap, size - gap);
    int used = 0;
    for (const std::size_t i : tallestFirst(regions)) {
        Box& place = regions[i].place;
        const auto found = skyline.place(place.width + gap, place.height + gap);
        if (!found) return std::nullopt;
        place.x = found->x + gap;
        place.y = found->y + gap;
        used = std::max(used, place.y + place.height + gap);
    }
    return used;
}

std::pair<int, int> smallestSheet(std::vector<Region>& regions, int gap) {
    for (int size = 64; size <= LARGEST; size *= 2)
        if (const auto used = placeAll(regions, size, gap)) return {size, (*used + 3) / 4 * 4};
    throw std::runtime_error("the pictures don't fit on one sheet; split them over two");
}

}  // namespace

Picture packAtlas(std::vector<Region>& regions, int gap) {
    for (Region& region : regions) {
        const Box visible = region.picture.visibleBox();
        region.frame = {visible.x, visible.y, region.picture.width(), region.picture.height()};
        region.place = {0, 0, visible.width, visible.height};
    }
    const auto [width, height] = smallestSheet(regions, gap);
    Picture atlas(width, height);
    for (const Region& region : regions) {
        const Box visible{region.frame.x, region.frame.y, region.place.width, region.place.height};
        atlas.copy(region.picture, visible, region.place.x, region.place.y);
    }
    atlas.bleed();
    return atlas;
}

}  // namespace pack
