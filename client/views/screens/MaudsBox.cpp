#include "client/views/screens/MaudsBox.h"

#include "base/Injector.h"

namespace quill {

INJECTABLE(MaudsBox)

void MaudsBox::postConstruct() {
    constexpr double LEFT = 183;
    constexpr double WIDTH = 189;
    setTouchable(false);
    addImage(picture_);
    const auto letters = addText(words_, LEFT, 0, {.size = 25, .width = WIDTH});
    letters->setY((SIZE.y - letters->measure().height) / 2);
}

}  // namespace quill
