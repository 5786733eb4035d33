#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "client/ui/Group.h"
#include "platform/tween/Tweener.h"

namespace quill {

class CardHelp;
class CardSprite;
class UIScaling;

/// Explains the words of a card, beside it.
class HelperBox : public Group {
public:
    HelperBox() { setTouchable(false); }

    /// False for a card that needs no explanation.
    bool show(const CardSprite& card);
    /// With its upper left corner at the right point, or if there is no room its upper right one at
    /// the left point; higher where it would reach below the screen.
    void setPosition(platform::Point right, platform::Point left);

private:
    Inject<CardHelp> help_;
    Inject<UIScaling> scaling_;
    Inject<platform::Tweener> tweener_;
};

}  // namespace quill
