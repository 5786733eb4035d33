#include "client/views/match/TooltipView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/controller/ViewController.h"
#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/controls/LessonLocks.h"
#include "client/core/controls/PointedTiles.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/settings/UserControlsStrategy.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/HudMouseCardController.h"
#include "client/views/tooltips/HelperBox.h"
#include "client/views/tooltips/StatusView.h"
#include "platform/display/Touch.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(TooltipView)

namespace {

// The decks lie beside the board; as it is drawn, the left one is the player's own.
constexpr Tile OWN_DECK{11, 12};
constexpr Tile ENEMY_DECK{21, 12};

// Seconds.
constexpr double REST = 0.5;  // until it opens
constexpr double FADE = 0.05;
constexpr double LONGEST_TAP = 0.3;

constexpr double FARTHEST_TAP = 30;  // design units

constexpr double CARD_WIDTH = 354;
constexpr double GAP = 20;
constexpr double SCREEN_EDGE = 10;

}  // namespace

void TooltipView::init() {
    dock(Dock::UPPER_LEFT);
    for (const char* sheet : {"ui-hud", "ui-effectIcon"}) preloadSheet(sheet);
    listen(EngineMouseEvent::MOUSE_MOVE, &TooltipView::onBoardMove);
    if (controls_->rightClickTooltips()) {
        listen(EngineMouseEvent::RIGHT_CLICK_STAGE, &TooltipView::onRightClick);
    } else {
        listen(EngineMouseEvent::MOUSE_DOWN, &TooltipView::onBoardPress);
        listen(EngineMouseEvent::MOUSE_UP, &TooltipView::onBoardRelease);
    }
    viewControl_->addTouchListener(life(), this, &TooltipView::onTouch);
    listen(EngineMouseEvent::MOUSE_UP_STAGE, &TooltipView::onRelease);
    listen(ActionPlaybackEvent::UPDATE, &TooltipView::onPlayback);
    listen(COMPLETE, &TooltipView::close);
    listen(VictoryEvent::FINALIZED, &TooltipView::close);
    listen(UIEvent::SCALED, &TooltipView::close);  // what it tells of lies elsewhere now
    // Who drags slowly has read on the way; now they want to see what happens.
    listen(ActionEvent::QUEUE, &TooltipView::close);
}

void TooltipView::compose() {
    help_ = add(injector_->instantiate<HelperBox>());
    panel_ = add(injector_->instantiate<StatusView>());
    hide();
}

TooltipView::Target TooltipView::targetAt(const BoardPointer& pointer) const {
    const Tile tile = pointed_->get(pointer).front();
    if (pointer.tile == OWN_DECK) return {.deck = Deck::OWN, .tile = tile};
    if (pointer.tile == ENEMY_DECK) return {.deck = Deck::ENEMY, .tile = tile};
    return {.piece = pointed_->getPiece(pointer)};
}

void TooltipView::onBoardPress(const BoardPointer& pointer) {
    if (lesson_->forbidsTooltips()) return;
    cancel(&TooltipView::open);
    if (const Target target = targetAt(pointer)) after(REST, &TooltipView::open, target);
}

void TooltipView::onBoardMove(const BoardPointer& pointer) {
    const Target target = targetAt(pointer);
    if (std::exchange(under_, target) != target) cancel(&TooltipView::open);
    if (isDragging_ && target != shown_) target ? open(target) : close();
    const double way =
        std::hypot(pointer.stage.x - pressed_.x, pointer.stage.y - pressed_.y) / scaling_->scaleX();
    if (way >= FARTHEST_TAP) forgetTap();
}

void TooltipView::onBoardRelease() {
    cancel(&TooltipView::open);
    isDragging_ = false;
}

void TooltipView::onRightClick(const BoardPointer& pointer) {
    // The click that gives a card back means nothing else.
    if (lesson_->forbidsTooltips() || hand_->hasDraggingCard()) return;
    if (const Target target = targetAt(pointer)) open(target);
}

bool TooltipView::takeBack() {
    if (!shown_) return false;
    close();
    return true;
}

void TooltipView::onTouch(const platform::TouchEvent& event) {
    if (event.touches.empty() || event.touches[0].phase != platform::TouchPhase::BEGAN) return;
    pressed_ = event.touches[0].stage;
    isTap_ = true;
    restart(LONGEST_TAP, &TooltipView::forgetTap);
}

void TooltipView::onRelease() {
    if (isTap_ || controls_->rightClickTooltips()) close();
}

void TooltipView::onPlayback() {
    if (activity_->isTurnPassing()) close();
}

void TooltipView::open(const Target& target) {
    if (!panel_) return;
    isDragging_ = !controls_->rightClickTooltips();
    shown_ = target;
    const platform::Point point = stageToLocal(target.piece ? world_->feetOn(target.piece->tile())
                                                            : world_->middleOf(target.tile));
    cancel(&TooltipView::hide);
    bool hasEffects = false;
    if (target.piece) {
        hasEffects = panel_->showPiece(target.piece);
    } else {
        panel_->showDeck(target.deck == Deck::OWN);
    }
    if (card_) card_->removeFromParent();
    card_ = cardOf(target);
    if (controls_->rightClickTooltips()) sound_->playSound(SoundKey::CARD_HOLD);
    place(point, hasEffects || !card_);
    send(SHOWN);
}

HeldCard TooltipView::cardOf(const Target& target) const {
    const std::string& card = content_->definition(target.piece).spell_display;
    if (card.empty()) return {};
    const std::string name = (target.piece->isFoil ? "__shiny_" : "") + card;
    return HeldCard(cards_->request(name, nullptr, {.instance = target.piece}));
}

/// Card and panel open towards the middle of the screen.
void TooltipView::place(platform::Point target, bool hasPanel) {
    const platform::Rectangle area = screen();
    const double side = target.x > area.width / 2 ? -1 : 1;
    const double offset = CARD_WIDTH / 2 + (controls_->isMouse() ? 40 : 50);
    const double y = std::clamp(target.y, 270.0, std::max(270.0, area.height - 335));
    const double x = target.x + side * offset;
    const double half = StatusView::WIDTH / 2;
    double panelX = card_ ? target.x - side * offset : x;
    const bool isOutside = panelX - half < SCREEN_EDGE || panelX + half > area.width - SCREEN_EDGE;
    if (card_ && isOutside) panelX = x + side * (CARD_WIDTH / 2 + GAP + half);
    const auto show = [this](const std::shared_ptr<platform::DisplayObject>& part, double partX,
                             double partY) {
        tweener_->stop(*part);
        part->moveTo(partX, partY);
        part->setVisible(true);
        part->setAlpha(0);
        tweener_->to(part, FADE, {{platform::ALPHA, 1}});
    };
    panel_->setVisible(false);
    help_->setVisible(false);
    if (hasPanel) show(panel_, panelX, y);
    if (!card_) return;
    add(card_.get());
    show(card_.get(), x, y);
    if (!help_->show(*card_)) return;
    if (hasPanel) return placeBelowPanel();
    help_->setPosition({x + CARD_WIDTH / 2, y - 100}, {x - CARD_WIDTH / 2, y - 100});
}

/// What the card says, below how the piece fares, when there is room for both.
void TooltipView::placeBelowPanel() {
    const double panel = panel_->height(), both = panel + SCREEN_EDGE + help_->height();
    const double lowest = screen().height - SCREEN_EDGE - both;
    if (lowest < SCREEN_EDGE) return help_->setVisible(false);
    const double top = std::clamp(panel_->y() - both / 2, SCREEN_EDGE, lowest);
    panel_->setY(top + panel / 2);
    help_->moveTo(panel_->x() - help_->width() / 2, top + panel + SCREEN_EDGE);
}

void TooltipView::close() {
    if (!panel_) return;
    cancel(&TooltipView::open);
    shown_ = {};
    help_->setVisible(false);
    tweener_->to(panel_, FADE, {{platform::ALPHA, 0}});
    if (card_) tweener_->to(card_.get(), FADE, {{platform::ALPHA, 0}});
    restart(FADE, &TooltipView::hide);
}

void TooltipView::hide() {
    panel_->setVisible(false);
    if (card_) card_->setVisible(false);
}

}  // namespace quill
