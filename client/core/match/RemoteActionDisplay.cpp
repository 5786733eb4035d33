/*
 * Queues actions from outside by turn and plays them one at a time. show() files an action,
 * playNext() takes the next one of the current turn, and play() runs as a coroutine that waits,
 * shows the card and sends PLAY_FROM_REALTIME. The end of its display comes back through onOver(),
 * which calls playNext() again, and the end of a turn switch does the same for the new turn.
 * current_ ties this together: whoever changes it stops a play() that is still waiting.
 */
#include "client/core/match/RemoteActionDisplay.h"

#include <algorithm>

#include "client/core/match/PlaybackCardDisplay.h"
#include "client/framework/app/AppPauseState.h"
#include "platform/data/Random.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionTypeMap.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

INJECTABLE(RemoteActionDisplay)

using platform::member;

namespace {

constexpr std::int32_t ENOUGH_WAITING = 5;  // actions of a turn

}  // namespace

void RemoteActionDisplay::postConstruct() {
    listen(MatchEvent::RESET, &RemoteActionDisplay::reset);
    listen(ActionEvent::DISPLAY_COMPLETE, &RemoteActionDisplay::onOver);
    listen(ActionEvent::DISPLAY_SKIPPED, &RemoteActionDisplay::onOver);
    listen(TurnEvent::SWITCH_END, &RemoteActionDisplay::onTurnBegun);
    listen(VictoryEvent::FINALIZED, &RemoteActionDisplay::onVictory);
}

bool RemoteActionDisplay::showing() const { return current_ || turns_->isSwitching(); }

void RemoteActionDisplay::show(const json::object& action) {
    const auto deed = wire::read<wire::Deed>(action);
    if (deed.type == "surrender") return surrender(action);
    auto& ofTurn = waiting_[deed.turnCount];
    // The same action can arrive twice, for instance live and from a backlog. The number is
    // compared with what still waits in this turn, since played entries have left the queue.
    const bool isKnown = std::ranges::any_of(
        ofTurn, [&](const Entry& entry) { return entry.deed.ordinal == deed.ordinal; });
    if (isKnown) return;
    ofTurn.push_back({deed, action});
    playNext();
}

// Nobody waits for the end of anything else, nor for a card that is still being read.
void RemoteActionDisplay::surrender(const json::object& entry) {
    // Without current_, a play() that is still waiting ends at its next check. The surrender
    // itself never becomes current_, so onOver() reports its end but starts nothing after it.
    current_ = nullptr;
    cards_->cancel();
    const Action action = ActionTypeMap::get("surrender");
    action->load(entry);
    send(ActionEvent::PLAY_FROM_REALTIME, action);
}

void RemoteActionDisplay::playNext() {
    // Callers need not know whether it is time: during an action or a turn switch this does
    // nothing, and onOver() or onTurnBegun() calls again afterwards.
    if (showing() || !match_->matchData() || !live_->isActive() || isDecided()) return;
    auto& ofTurn = waiting_[match_->matchData()->turnCount];
    if (ofTurn.empty()) {
        // Runs a copy, because the callback may replace or clear the member while it is being
        // called.
        if (const auto callback = displayCompleteCallback) callback();
        return;
    }
    // Tested before anything leaves the queue, so the call after the pause finds the same entry in
    // front.
    if (pauseState_->paused()) {
        return pauseState_->uniqueUnpauseCallback(life_, this, &RemoteActionDisplay::playNext);
    }
    auto [deed, entry] = std::move(ofTurn.front());
    ofTurn.pop_front();
    // The end of a turn does not become current_. SWITCH_END leads on from here through
    // onTurnBegun().
    if (deed.type == "endTurn") return turns_->switchFrom(deed.owner);
    // A type that the map doesn't know gives null, and the queue goes on with the next entry.
    const Action action = ActionTypeMap::get(deed.type.value_or(""));
    // What belongs to another action comes with that one.
    if (!action || isSomething(member(entry, "subAction"))) return playNext();
    action->load(entry);
    current_ = action;
    hasBegun_ = false;
    match_->run(play(action, std::move(entry)));
}

// Both parameters are taken by value: the coroutine outlives the call in playNext(), whose local
// variables are gone after the first wait.
Chain<> RemoteActionDisplay::play(Action action, json::object entry) {
    const auto cast = std::dynamic_pointer_cast<SpellAction>(action);
    if (cast) findCard(*cast, entry);
    // waitFor() compares with the previous type and the count so far, so both are updated after
    // it.
    const double wait = waitFor(action->type());
    previousType_ = action->type();
    if (wait > 0) co_await Pause{wait};
    // A surrender, a victory or a reset may have changed current_ during the wait. The action must
    // then not reach the board, which is why this is asked again after the card.
    if (current_ != action) co_return;
    ++shownThisTurn_;
    if (cast) co_await cards_->display(cast);
    if (current_ != action) co_return;
    // Set before the event, because the action may decide the match while it is handled, and
    // onVictory() must then find it begun.
    hasBegun_ = true;
    send(ActionEvent::PLAY_FROM_REALTIME, action);
}

void RemoteActionDisplay::findCard(SpellAction& cast, const json::object& entry) const {
    const PlayerSpells* hand = match_->getPlayerSpells(cast.owner);
    if (!hand) return;
    // A cardId of 0 counts as no id, and the card is looked up by its place or name.
    cast.setLocalSpell(cast.cardId != 0 ? hand->findByCardId(cast.cardId)
                                        : hand->findByOrdinalOrName(
                                              toWhole(member(entry, "localOrdinal")), cast.spell));
}

/// The computer takes its time as a person would, and longer where it stands in for one.
double RemoteActionDisplay::waitFor(std::string_view type) const {
    const Match& match = *match_->current();
    if (!match.isSinglePlayer) return 0;
    const bool isFirst = shownThisTurn_ == 0;
    const std::string& previous = previousType_;
    // Outside matchmaking the waits are fixed: half a second before the first action, 0.75 after a
    // spell, otherwise none.
    if (!match.isFromMatchmaking) return isFirst ? 0.5 : previous == "useSpell" ? 0.75 : 0;
    const double some = random_->uniform();
    // With some = 0.5 the first action waits 4 seconds, a move after a move 0.75 and an attack
    // after an attack 0.25. After five actions the rest of the turn follows without waits.
    if (isFirst) return 3 + 2 * some;
    if (shownThisTurn_ >= ENOUGH_WAITING) return 0;
    if (type == "attack") {
        return previous == "move" ? 0 : previous == "attack" ? 0.5 * some : some;
    }
    if (type == "useSpell") return previous == "useSpell" ? 0.1 + 0.5 * some : 0.5 + some;
    if (type == "move") return previous == "move" ? 0.5 + 0.5 * some : 1 + some;
    return 0.5 + some;
}

void RemoteActionDisplay::onOver(const Action& action) {
    if (action->type() == "surrender") send(RealtimeEvent::SURRENDER_DISPLAY_COMPLETE);
    if (action != current_) return;
    current_ = nullptr;
    playNext();
}

bool RemoteActionDisplay::isDecided() const {
    // A replay plays on even when its victory is final.
    return victory_->finalized() && !match_->current()->isReplay;
}

/// What else was done before somebody gave up would go on around the result, cards above it. But
/// what fells a castle is done to its end, as on the other board.
void RemoteActionDisplay::onVictory() {
    if (!isDecided() || (current_ && hasBegun_)) return;
    current_ = nullptr;
    cards_->cancel();
}

void RemoteActionDisplay::onTurnBegun() {
    shownThisTurn_ = 0;
    if (match_->matchData()) {
        // At turn 4 this drops the queues of turns 2 and 3 and keeps 4 and 5, since actions of a
        // later turn may have arrived early.
        waiting_.erase(waiting_.begin(), waiting_.lower_bound(match_->matchData()->turnCount));
    }
    playNext();
}

void RemoteActionDisplay::reset() {
    shownThisTurn_ = 0;
    current_ = nullptr;
    waiting_.clear();
    previousType_.clear();
    // Whoever wants the callback has to set it again after each RESET.
    displayCompleteCallback = {};
}

}  // namespace quill
