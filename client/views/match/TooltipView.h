#pragma once

#include <cstdint>
#include <optional>

#include "client/views/ViewComponent.h"
#include "client/views/cards/HeldCard.h"
#include "platform/events/Event.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class Clock;
class NativeStage;
struct Pointer;
}  // namespace platform

namespace quill {

class CardPool;
class CombatObjectModel;
class GameClickInterpreter;
class GetTileDisplayPoint;
class HelperBox;
class HudMouseCardController;
class IsTutorialStrategy;
class MatchActivity;
class MatchModel;
class NuxRestrict;
class ObjectView;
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

        bool operator==(const Target&) const = default;
        explicit operator bool() const { return piece || deck != Deck::NONE; }
    };

    void onBoardPress(const BoardPointer& pointer);
    void onBoardMove(const BoardPointer& pointer);
    void onBoardRelease();
    void onRightClick(const BoardPointer& pointer);
    void onPress(const platform::Pointer& pointer);
    void onRelease();
    void onPlayback();

    bool isForbidden() const;
    Target targetAt(const BoardPointer& pointer) const;
    std::optional<platform::Point> placeOf(const Target& target) const;
    void open(const Target& target);
    HeldCard cardOf(const Target& target) const;
    void place(platform::Point target, bool hasPanel);
    void close();
    void hide();

    Inject<CardPool> cards_;
    Inject<CombatObjectModel> definitions_;
    Inject<GameClickInterpreter> pieces_;
    Inject<GetTileDisplayPoint> points_;
    Inject<HudMouseCardController> hand_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchActivity> activity_;
    Inject<MatchModel> match_;
    Inject<NuxRestrict> restrict_;
    Inject<ObjectView> objects_;
    Inject<PointedTiles> pointed_;
    Inject<UserControlsStrategy> controls_;
    Inject<WorldDisplay> world_;
    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;

    std::shared_ptr<HelperBox> help_;  // null until it is drawn
    std::shared_ptr<StatusView> panel_;
    HeldCard card_;
    Target under_;  // the pointer
    Target shown_;
    bool isDragging_ = false;                // the finger that opened it is still down
    platform::Point pressed_;                // on the stage
    std::optional<std::int32_t> pressedAt_;  // milliseconds; none when it can't be a tap any more
};

}  // namespace quill
