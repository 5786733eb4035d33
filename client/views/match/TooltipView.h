#pragma once

#include "client/views/ViewComponent.h"
#include "client/views/cards/HeldCard.h"
#include "platform/events/Event.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
struct TouchEvent;
}

namespace quill {

class CardPool;
class HelperBox;
class HudMouseCardController;
class LessonLocks;
class MatchActivity;
class MatchContent;
class PointedTiles;
class StatusView;
class UserControlsStrategy;
class WorldDisplay;
struct BoardPointer;

/// Explains a piece or a deck when a finger rests on it, or the mouse clicks on it with its right
/// button. The tap that closes it counts for what lies below as well.
class TooltipView : public ViewComponent {
public:
    static constexpr Event<> SHOWN{"nuxShowTooltip"};
    static constexpr Event<> COMPLETE{"nuxTooltipComplete"};

    /// Of the tooltip that is open or was the last one; perhaps null.
    const std::shared_ptr<CardSprite>& getTooltipCard() const { return card_.get(); }

    /// Closes it; false when it isn't open.
    bool takeBack();

protected:
    void init() override;
    void compose() override;

private:
    enum class Deck { NONE, OWN, ENEMY };
    struct Target {
        Piece piece;
        Deck deck = Deck::NONE;
        Tile tile;

        bool operator==(const Target&) const = default;
        explicit operator bool() const { return piece || deck != Deck::NONE; }
    };

    void onBoardPress(const BoardPointer& pointer);
    void onBoardMove(const BoardPointer& pointer);
    void onBoardRelease();
    void onRightClick(const BoardPointer& pointer);
    void onTouch(const platform::TouchEvent& event);
    void onRelease();
    void forgetTap() { isTap_ = false; }
    void onPlayback();

    Target targetAt(const BoardPointer& pointer) const;
    void open(const Target& target);
    HeldCard cardOf(const Target& target) const;
    void place(platform::Point target, bool hasPanel);
    void placeBelowPanel();
    void close();
    void hide();

    Inject<CardPool> cards_;
    Inject<HudMouseCardController> hand_;
    Inject<LessonLocks> lesson_;
    Inject<MatchActivity> activity_;
    Inject<MatchContent> content_;
    Inject<PointedTiles> pointed_;
    Inject<UserControlsStrategy> controls_;
    Inject<WorldDisplay> world_;

    std::shared_ptr<HelperBox> help_;  // null until it is drawn
    std::shared_ptr<StatusView> panel_;
    HeldCard card_;
    Target under_;  // the pointer
    Target shown_;
    bool isDragging_ = false;  // the finger that opened it is still down
    bool isTap_ = false;       // what the last touch may still become
    platform::Point pressed_;  // on the stage
};

}  // namespace quill
