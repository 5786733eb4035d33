/*
 * Replays a recorded match on the loaded board as one long coroutine. startReplay() marks the
 * replay as watched and starts play(), which loads the chance records of all turns, begins the
 * match and then shows action after action. show() suspends until onShown() reports the action as
 * displayed, through the display's callback or the surrender event. After the last turn showEnd()
 * names the winner, and closing its window leaves the match.
 */
#include "client/core/replays/ReplayController.h"

#include <utility>

#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/match/MatchController.h"
#include "client/core/match/RemoteActionDisplay.h"
#include "client/core/replays/Replays.h"
#include "platform/data/Json.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "wire/messages/Match.h"

namespace quill {

INJECTABLE(ReplayController)

using platform::member;

namespace {

constexpr Pause BETWEEN_ACTIONS{0.1};
// Comes on top of the pause after a turn's last action, so 1.1 lies between two turns.
constexpr Pause BETWEEN_TURNS{1};

/// Null behind the last turn.
const json::object* recordOf(const json::object& turns, std::int32_t turn) {
    return member(turns, std::to_string(turn)).if_object();
}

}  // namespace

void ReplayController::postConstruct() {
    // It is no action that anybody waits for.
    listen(RealtimeEvent::SURRENDER_DISPLAY_COMPLETE, &ReplayController::onShown);
}

void ReplayController::startReplay(const Replay& replay, json::object turns) {
    // Without match data nothing is played, and the replay isn't marked as watched.
    if (!match_->matchData()) return;
    watched_->watched(replay._id);
    match_->run(play(replay, std::move(turns)));
}

// Both parameters are taken by value: the coroutine outlives the call, and the records are
// pointers into its own copy of the turns.
Chain<> ReplayController::play(Replay replay, json::object turns) {
    // Record "0" is loaded as turn -1, "1" as turn 0. The loop stops at the first missing number,
    // so the records must have no gaps.
    for (std::int32_t turn = 0; const json::object* record = recordOf(turns, turn); ++turn) {
        match_->matchData()->loadChance(*record, turn - 1);
    }
    turns_->execute(false);
    controller_->startMusic();
    for (std::int32_t turn = 0; const json::object* record = recordOf(turns, turn); ++turn) {
        if (turn > 0) co_await BETWEEN_TURNS;
        for (const json::object& action : wire::read<wire::ReplayTurn>(*record).actions) {
            co_await show(action);
            co_await BETWEEN_ACTIONS;
        }
    }
    showEnd(replay);
}

Chain<> ReplayController::show(json::object action) {
    // The cast looks for its targets itself.
    platform::eraseKey(action, "previousCompTargets");
    co_await answered([&](Done done) {
        // Set before the display starts, so that an action which ends at once still finds it.
        shown_ = std::move(done);
        display_->displayCompleteCallback = life_.guard([this] { onShown(); });
        display_->show(action);
    });
    display_->displayCompleteCallback = {};
}

void ReplayController::onShown() {
    // Emptied before the call, because done() may resume play() and set the next action's; a
    // second report for the same action then does nothing.
    if (const Done done = std::exchange(shown_, {})) done();
}

void ReplayController::showEnd(const Replay& replay) {
    const std::string& victor = victory_->checkForVictor();
    if (victor.empty()) return;
    const bool isTie = victor == VictoryManager::TIE;
    ReplayEnd end{replay.turnCount, {}};
    if (!isTie) {
        const bool isFirst = victor == match_->current()->player1;
        end.winner = isFirst ? replay.player1.name : replay.player2.name;
    }
    const auto data = std::make_shared<DataMap>();
    // Any decided match is shown as a victory, whichever player won, because the viewer has no
    // side.
    data->set("result", wire::MatchRedeemed{.victory = !isTie, .isTie = isTie});
    data->set("replay", std::move(end));
    const auto popup = windows_->showWindow(Windows::END_OF_GAME, data);
    popup->events().listen(WindowResult::CLOSED, life_, [this] { send(MatchEvent::EXIT); });
}

}  // namespace quill
