#include "client/views/match/TooltipView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/core/board/EngineMouseEvent.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/controls/GameClickInterpreter.h"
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
#include "platform/app/NativeStage.h"
#include "platform/tween/Clock.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/CombatObjectModel.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(TooltipView)

namespace {

// The decks lie beside the board; as it is drawn, the left one is the player's own.
constexpr Tile OWN_DECK{11, 12};
constexpr Tile ENEMY_DECK{21, 12};

constexpr double REST = 0.5;               // seconds until it opens
constexpr double FADE = 0.05;              // seconds
constexpr std::int32_t LONGEST_TAP = 300;  // milliseconds
constexpr double FARTHEST_TAP = 30;        // design units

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
    stage_->listen(platform::StageEvent::POINTER_DOWN, life(), this, &TooltipView::onPress);
    stage_->listen(platform::StageEvent::POINTER_UP, life(), this, &TooltipView::onRelease);
    listen(ActionPlaybackEvent::UPDATE, &TooltipView::onPlayback);
    listen(COMPLETE, &TooltipView::close);
    // Who drags slowly has read on the way; now they want to see what happens.
    listen(ActionEvent::QUEUE, &TooltipView::close);
}

void TooltipView::compose() {
    help_ = add(injector_->instantiate<HelperBox>());
    panel_ = add(injector_->instantiate<StatusView>());
    hide();
}

/// Nothing opens over what a lesson wants touched.
bool TooltipView::isForbidden() const {
    return tutorial_->isTutorialNumber(1) || restrict_->forceTapInstance;
}

TooltipView::Target TooltipView::targetAt(const BoardPointer& pointer) const {
    if (pointer.tile == OWN_DECK) return {.deck = Deck::OWN};
    if (pointer.tile == ENEMY_DECK) return {.deck = Deck::ENEMY};
    const auto pieceOn = [this](Tile tile) { return pieces_->instanceFromTilePt(tile); };
    return {.piece = pieceOn(PointedTiles::choose(pointed_->get(pointer), pieceOn))};
}

void TooltipView::onBoardPress(const BoardPointer& pointer) {
    if (isForbidden()) return;
    cancel(&TooltipView::open);
    if (const Target target = targetAt(pointer)) after(REST, &TooltipView::open, target);
}

void TooltipView::onBoardMove(const BoardPointer& pointer) {
    if (!match_->current()) return;
    const Target target = targetAt(pointer);
    if (std::exchange(under_, target) != target) cancel(&TooltipView::open);
    if (isDragging_ && target != shown_) target ? open(target) : close();
    const double way =
        std::hypot(pointer.stage.x - pressed_.x, pointer.stage.y - pressed_.y) / scaling_->scaleX();
    if (way >= FARTHEST_TAP) pressedAt_.reset();
}

void TooltipView::onBoardRelease() {
    cancel(&TooltipView::open);
    isDragging_ = false;
}

void TooltipView::onRightClick(const BoardPointer& pointer) {
    // The click that gives a card back means nothing else.
    if (isForbidden() || hand_->hasDraggingCard()) return;
    if (const Target target = targetAt(pointer)) open(target);
}

bool TooltipView::takeBack() {
    if (!shown_) return false;
    close();
    return true;
}

void TooltipView::onPress(const platform::Pointer& pointer) {
    if (isForbidden()) return;
    pressed_ = {pointer.x, pointer.y};
    pressedAt_ = clock_->elapsed();
}

void TooltipView::onRelease() {
    const bool isTap = pressedAt_ && clock_->elapsed() - *pressedAt_ < LONGEST_TAP;
    if (isTap || controls_->rightClickTooltips()) close();
}

void TooltipView::onPlayback() {
    if (activity_->isTurnPassing()) close();
}

std::optional<platform::Point> TooltipView::placeOf(const Target& target) const {
    platform::Point board;
    if (target.piece) {
        const auto figure = objects_->find(target.piece->id());
        if (!figure) return {};
        board = figure->point();
    } else {
        const Tile tile = target.deck == Deck::OWN ? OWN_DECK : ENEMY_DECK;
        board = points_->getTileRealPoint(points_->flipTile(tile));
    }
    return stageToLocal(world_->getScreenPoint(board));
}

void TooltipView::open(const Target& target) {
    if (!panel_) return;
    isDragging_ = !controls_->rightClickTooltips();
    shown_ = target;
    const auto point = placeOf(target);
    if (!point) return;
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
    place(*point, hasEffects || !card_);
    send(SHOWN);
}

HeldCard TooltipView::cardOf(const Target& target) const {
    const ICombatObject* const definition =
        target.piece ? definitions_->getFromInstance(target.piece) : nullptr;
    if (!definition || definition->spell_display.empty()) return {};
    const std::string name = (target.piece->isFoil ? "__shiny_" : "") + definition->spell_display;
    return HeldCard(
        cards_->request(name, nullptr, {.instance = target.piece}, match_->currentVersion()));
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
    if (!hasPanel && help_->show(card_->spellName, match_->currentVersion())) {
        help_->setPosition({x + CARD_WIDTH / 2, y - 100}, {x - CARD_WIDTH / 2, y - 100});
    }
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
