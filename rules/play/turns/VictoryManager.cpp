#include "rules/play/turns/VictoryManager.h"

#include <utility>

#include "platform/tween/NextFrame.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(VictoryManager)

void VictoryManager::postConstruct() {
    listen(MatchEvent::RESET, &VictoryManager::reset);
    listen(ActionEvent::DISPLAY_COMPLETE, &VictoryManager::onAction);
    listen(ActionEvent::DISPLAY_SKIPPED, &VictoryManager::onAction);
    listen(RealtimeEvent::SURRENDER_DISPLAY_COMPLETE, &VictoryManager::show);
    listen(ActionPlaybackEvent::UPDATE, &VictoryManager::show);
    listen(TurnEvent::NEW_TURN, &VictoryManager::show);
}

void VictoryManager::reset() {
    victor_.clear();
    finalized_ = false;
    setSurrenderInProgress(false);
    cancel(&VictoryManager::finalize);
}

void VictoryManager::setSurrenderInProgress(bool inProgress) {
    if (std::exchange(surrenderInProgress_, inProgress) != inProgress) send(VictoryEvent::UPDATE);
}

bool VictoryManager::win() const { return !victor_.empty() && victor_ == player_->id(); }

bool VictoryManager::lockActions() const {
    return (!victor_.empty() && finalized_) || surrenderInProgress_ || win();
}

Piece VictoryManager::firstMainBase(const std::string& owner) const {
    for (const Piece& castle : castles_->all()) {
        if (castle->owner() == owner) return castle;
    }
    return nullptr;
}

const std::string& VictoryManager::checkForVictor() {
    const Match* match = match_->current();
    const bool isEmpty = match_->boardUnits().empty() && match_->boardBuildings().empty();
    if (finalized_ || !victor_.empty() || !match || isEmpty || !screen_->inGame()) return victor_;
    const Piece base1 = firstMainBase(match->player1);
    const Piece base2 = firstMainBase(match->player2);
    const bool fell1 = !base1 || base1->isDead();
    const bool fell2 = !base2 || base2->isDead();
    if (fell1) victor_ = match->player2;
    if (fell2 && !fell1) victor_ = match->player1;
    // Both fell at once: who fell less deep wins.
    if (fell1 && fell2 && base1 && base2) {
        if (base1->health() > base2->health()) victor_ = match->player1;
        const bool mayTie = content_->flag("sdTieGameEnabled");
        if (base1->health() == base2->health() && mayTie) victor_ = TIE;
    }
    return victor_;
}

void VictoryManager::onAction() {
    if (live_->isActive()) show();
}

// The board is looked at now: by the next frame a slow screen may be in the midst of an action that
// fells both castles.
void VictoryManager::show() {
    checkForVictor();
    if (!victor_.empty()) restart(platform::NEXT_FRAME, &VictoryManager::finalize);
}

void VictoryManager::finalize() {
    if (playback_->playing() || victor_.empty() || !match_->current()) return;
    if (!std::exchange(finalized_, true)) send(VictoryEvent::FINALIZED);
    surrenderInProgress_ = false;
    send(VictoryEvent::REDEEM);
    send(VictoryEvent::UPDATE);
}

}  // namespace quill
