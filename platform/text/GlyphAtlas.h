#pragma once

#include <compare>
#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "platform/text/GlyphDrawer.h"

namespace platform {

class Display;
class Texture;

/// Keeps the letters that were drawn from the system's fonts on a few textures. When these are
/// full, the one whose letters have not been seen for the longest time begins anew.
class GlyphAtlas {
public:
    explicit GlyphAtlas(Display& display) : display_(display) {}
    ~GlyphAtlas();

    struct Key {
        int font = 0;
        std::uint32_t glyph = 0;
        GlyphLook look;

        auto operator<=>(const Key&) const = default;
    };
    struct Cell {
        std::shared_ptr<Texture> picture;  // none for blanks
        int left = 0;                      // as in DrawnGlyph
        int top = 0;
        int pixels = 0;
        int page = 0;
    };

    /// Null when the letter isn't there. The answer lasts until the next call of add().
    const Cell* find(const Key& key);
    /// Null when there is no room, nor letters that can go.
    const Cell* add(const Key& key, const DrawnGlyph& glyph);

    /// What was found since the last call may go from now on.
    void nextFrame() { ++frame_; }

    static bool fits(const Bitmap& glyph);

private:
    struct Shelf {
        int top;
        int height;
        int used;  // from the left
    };
    struct Page {
        std::shared_ptr<Texture> texture;
        std::vector<Shelf> shelves;
        int seen = 0;  // in which frame
    };

    struct Place {
        int page = -1;  // none when there is no room
        int x = 0;
        int y = 0;
    };

    Place reserve(int width, int height);
    bool reserveOn(Page& page, int width, int height, Place& place) const;
    /// An empty page: a new one, or one whose letters nobody sees; -1 when there is neither.
    int emptyPage();
    void clear(int page);

    Display& display_;
    std::vector<Page> pages_;
    std::map<Key, Cell> cells_;
    int frame_ = 1;
};

}  // namespace platform
