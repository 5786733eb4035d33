#include "client/core/controls/PlayerSpellInterface.h"

#include "client/controller/MenuEvent.h"
#include "client/core/controls/PointedTiles.h"
#include "client/core/controls/SayRefusal.h"
#include "client/core/controls/SpellDropStrategy.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/framework/sound/SoundKey.h"
#include "platform/tween/NextFrame.h"
#include "rules/play/casting/AllowSpellStrategy.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/ActionQueueEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

INJECTABLE(PlayerSpellInterface)

void PlayerSpellInterface::postConstruct() {
    listen(SpellEvent::SLIDE_TO_MAP_COMPLETE, &PlayerSpellInterface::clear);
    listen(TurnEvent::NEW_TURN, &PlayerSpellInterface::clear);
    listen(PlayerGameControlsEvent::DESELECT, &PlayerSpellInterface::deselect);
    listen(MatchEvent::RESET, &PlayerSpellInterface::deselect);
    listen(ActionQueueEvent::CANCELLED, &PlayerSpellInterface::onRefused);
    listen(ActionEvent::QUEUED, &PlayerSpellInterface::actionDone);
    listen(ActionEvent::BEGUN, &PlayerSpellInterface::actionDone);
}

bool PlayerSpellInterface::mayTakeUp(const HandCard& card) {
    if (!authorizer_->canSelectSpell() || allow_->hasCost(card)) return true;
    say_->execute(Refusal::TOO_DEAR);
    return false;
}

void PlayerSpellInterface::setDraggingSpell(const HandCard& card) {
    if (!card) return send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    model_->viewingSpell = card;
    // Where a card could go that costs too much is of no use.
    if (authorizer_->canSelectSpell() && allow_->hasCost(card)) {
        model_->viewingSpell = nullptr;
        send(PlayerGameControlsEvent::DESELECT);
        setPlayingSpell(card);
        send(PlayerGameControlsEvent::SHOW_TARGETS);
        model_->showTargetsForSpell = card;
    }
    sounds_->play(SoundKey::CARD_HOLD);
}

void PlayerSpellInterface::keepDraggingSpell(const HandCard& card) {
    if (!model_->playingSpell() && authorizer_->canSelectSpell()) setDraggingSpell(card);
}

void PlayerSpellInterface::deselect() {
    setPlayingSpell(nullptr);
    send(PlayerGameControlsEvent::SHOW_TARGETS);
}

void PlayerSpellInterface::setPlayingSpell(const HandCard& card) {
    if (card == model_->playingSpell()) return;
    model_->setPlayingSpell(card);
    send(GameDisplayEvent::HIDE_ATTACK_TILES);
    restart(platform::NEXT_FRAME, &PlayerSpellInterface::refresh);
}

/// Once for all changes of a frame.
void PlayerSpellInterface::refresh() {
    if (model_->isIdle()) {
        feedback_->dismissCard();
        send(NuxEvent::SPELL_HUD_SHOW_FIRST_PLAY);
    } else {
        send(PlayerGameControlsEvent::SHOW_TARGETS);
        send(CARD_SELECTION_UPDATE);
    }
}

void PlayerSpellInterface::clear() { model_->clear(); }

void PlayerSpellInterface::cancel() {
    clear();
    send(CARD_SELECTION_UPDATE);
    send(PlayerGameControlsEvent::SHOW_TARGETS);
}

std::string PlayerSpellInterface::playFromDropValidator(const HandCard& card, Tile tile) const {
    return drops_->getTarget(card, tile);
}

Tile PlayerSpellInterface::tileFor(const HandCard& card, const TileList& pointed) const {
    return PointedTiles::choose(pointed,
                                [&](Tile tile) { return !drops_->getTarget(card, tile).empty(); });
}

bool PlayerSpellInterface::isNonPositional(const HandCard& card) const {
    return drops_->isNonPositional(card);
}

void PlayerSpellInterface::playFromDrop(const HandCard& card, Tile tile, Dropped dropped) {
    if (!card) return send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    const auto action = drops_->getCast(card, tile);
    if (!action) {
        say_->execute(drops_->getRefusal(card, tile));
        return dropped(false);
    }
    if (!drops_->costsCard(card)) return queue(action, dropped);
    feedback_->requestDiscard(
        card, match_->life().guard([this, action, dropped](const HandCard& discarded) {
            if (!discarded) return dropped(false);
            action->spellData.discard = {{.id = discarded->id, .name = discarded->name}};
            queue(action, dropped);
        }));
}

void PlayerSpellInterface::queue(const std::shared_ptr<SpellAction>& action,
                                 const Dropped& dropped) {
    send(ActionEvent::QUEUE, action);
    sounds_->play(SoundKey::CLICK_CARD_REVERSE);
    dropped(true);
    deselect();
}

void PlayerSpellInterface::actionDone(const Action& action) {
    const auto cast = std::dynamic_pointer_cast<SpellAction>(action);
    if (!cast || cast->automatic()) return;
    model_->castingSpell = cast->getLocalSpell();
    restart(platform::NEXT_FRAME, &PlayerSpellInterface::refresh);
}

void PlayerSpellInterface::onRefused() {
    model_->castingSpell = nullptr;
    restart(platform::NEXT_FRAME, &PlayerSpellInterface::refresh);
}

}  // namespace quill
