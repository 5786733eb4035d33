#include "client/core/match/PlaybackCardDisplay.h"

#include "client/core/controls/HudCardEvent.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(PlaybackCardDisplay)

namespace {

constexpr Pause TO_READ{1.45};

}  // namespace

void PlaybackCardDisplay::postConstruct() {
    listen(ActionPlaybackEvent::CANCEL, &PlaybackCardDisplay::cancel);
}

Chain<> PlaybackCardDisplay::display(std::shared_ptr<SpellAction> cast) {
    if (shown_) cancel();
    shown_ = cast;
    co_await answered(
        [&](Done loaded) { feedback_->preload(cast->spell, cast->owner, std::move(loaded)); });
    if (shown_ != cast || !screen_->inGame()) co_return;
    if (cast->owner == player_->id()) {
        send(HudCardEvent::REPLAY_PLAYBACK_CARD, findInHand(*cast));
    } else {
        send(ActionEvent::SHOW_CARD, Action(cast));
    }
    co_await TO_READ;
    if (shown_ == cast) shown_ = nullptr;
}

HandCard PlaybackCardDisplay::findInHand(const SpellAction& cast) const {
    const PlayerSpells* hand = match_->getPlayerSpells(cast.owner);
    if (!hand) return nullptr;
    const HandCard card = hand->findByCardId(cast.cardId);
    return card ? card : hand->findByOrdinalOrName(-1, cast.spell);
}

void PlaybackCardDisplay::cancel() {
    const Action shown = std::exchange(shown_, nullptr);
    send(ActionEvent::UNSHOW_CARD, shown);
}

void PlaybackCardDisplay::reveal(const std::shared_ptr<SpellAction>& cast, Done done) {
    match_->run(showToBoth(cast, std::move(done)));
}

Chain<> PlaybackCardDisplay::showToBoth(std::shared_ptr<SpellAction> cast, Done done) {
    send(ActionEvent::SHOW_CARD, Action(cast));
    send(CombatObjectEvent::UPDATE, mainBase_->findByOwner(cast->owner));  // it has a trap less
    co_await TO_READ;
    send(ActionEvent::UNSHOW_CARD, Action(cast));
    done();
}

}  // namespace quill
