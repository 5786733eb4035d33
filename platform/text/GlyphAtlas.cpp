#include "platform/text/GlyphAtlas.h"

#include <algorithm>
#include <cstring>

#include "platform/display/Display.h"

namespace platform {

namespace {

constexpr int PAGE_SIDE = 512;
constexpr std::size_t MOST_PAGES = 16;

// Keeps neighbours apart when letters are drawn smaller than they are.
constexpr int GAP = 1;

/// The picture with empty pixels around it.
Bitmap withGap(const Bitmap& picture) {
    Bitmap wider{picture.width + 2 * GAP, picture.height + 2 * GAP, {}};
    wider.pixels.resize(std::size_t(4) * wider.width * wider.height);
    const std::size_t row = std::size_t(4) * picture.width;
    for (int y = 0; y < picture.height; ++y) {
        std::memcpy(&wider.pixels[std::size_t(4) * ((y + GAP) * wider.width + GAP)],
                    &picture.pixels[y * row], row);
    }
    return wider;
}

}  // namespace

bool GlyphAtlas::fits(const Bitmap& glyph) {
    return glyph.width + 2 * GAP <= PAGE_SIDE && glyph.height + 2 * GAP <= PAGE_SIDE;
}

GlyphAtlas::~GlyphAtlas() {
    for (const Page& page : pages_) page.texture->dispose();
}

const GlyphAtlas::Cell* GlyphAtlas::find(const Key& key) {
    const auto cell = cells_.find(key);
    if (cell == cells_.end()) return nullptr;
    if (cell->second.picture) pages_[cell->second.page].seen = frame_;
    return &cell->second;
}

const GlyphAtlas::Cell* GlyphAtlas::add(const Key& key, const DrawnGlyph& glyph) {
    if (glyph.picture.pixels.empty()) return &(cells_[key] = {});
    const Bitmap picture = withGap(glyph.picture);
    const Place place = reserve(picture.width, picture.height);
    if (place.page < 0) return nullptr;
    Page& page = pages_[place.page];
    page.seen = frame_;
    page.texture->upload(picture, place.x, place.y);
    const Rectangle inner{double(place.x + GAP), double(place.y + GAP), double(glyph.picture.width),
                          double(glyph.picture.height)};
    return &(
        cells_[key] = {page.texture->part(inner), glyph.left, glyph.top, glyph.pixels, place.page});
}

GlyphAtlas::Place GlyphAtlas::reserve(int width, int height) {
    Place place;
    for (place.page = static_cast<int>(pages_.size()) - 1; place.page >= 0; --place.page)
        if (reserveOn(pages_[place.page], width, height, place)) return place;
    place.page = emptyPage();
    if (place.page >= 0) reserveOn(pages_[place.page], width, height, place);
    return place;
}

bool GlyphAtlas::reserveOn(Page& page, int width, int height, Place& place) const {
    const auto fits = [&](const Shelf& shelf) {
        // Low letters on high shelves would waste the page.
        return shelf.height >= height && shelf.height <= height * 5 / 4 + 2 &&
               shelf.used + width <= PAGE_SIDE;
    };
    auto shelf = std::ranges::find_if(page.shelves, fits);
    if (shelf == page.shelves.end()) {
        const int top =
            page.shelves.empty() ? 0 : page.shelves.back().top + page.shelves.back().height;
        if (top + height > PAGE_SIDE) return false;
        shelf = page.shelves.insert(shelf, {top, height, 0});
    }
    place.x = shelf->used;
    place.y = shelf->top;
    shelf->used += width;
    return true;
}

int GlyphAtlas::emptyPage() {
    if (pages_.size() < MOST_PAGES) {
        const Bitmap empty{PAGE_SIDE, PAGE_SIDE, Bytes(std::size_t(4) * PAGE_SIDE * PAGE_SIDE, 0)};
        const auto texture = display_.makeTexture(empty);
        if (texture) {
            const int page = static_cast<int>(pages_.size());
            (*texture)->onRestore([this, page] { clear(page); });
            pages_.push_back({*texture, {}, 0});
            return page;
        }
    }
    const auto oldest = std::ranges::min_element(pages_, {}, &Page::seen);
    if (oldest == pages_.end() || oldest->seen == frame_) return -1;
    const int page = static_cast<int>(oldest - pages_.begin());
    clear(page);
    return page;
}

void GlyphAtlas::clear(int page) {
    pages_[page].shelves.clear();
    std::erase_if(cells_, [=](const auto& entry) {
        return entry.second.picture && entry.second.page == page;
    });
}

}  // namespace platform
