/*
 * Lays out a page around the middle of the screen: a framed box, a title in its top strip, and a
 * text to show instead of rows.
 */
#include "client/views/popups/PagePopup.h"

namespace quill {

void PagePopup::init() { preloadSheet("ui-newgame-live"); }

void PagePopup::composePage(const std::string& title) {
    constexpr double BORDER = 25;
    composeWithoutBlur(Shrouds::STANDARD);
    addBox("newGameFriendsListBg_live", -width_ / 2, -height_ / 2, width_, height_, BORDER);
    // With a height of 500 this is -210, the middle of the strip from -250 to -170.
    centre(addText(title, 0, (HEAD - height_) / 2, {.size = 34, .color = Letters::BROWN}));
}

void PagePopup::sayInstead(const std::string& text) {
    centre(addText(text, 0, 0, {.color = Letters::BROWN, .width = width_ - 240}));
}

}  // namespace quill
