/*
 * Fetches a recorded match, sets it up and plays it. ShowReplay asks the server for the recording,
 * reads its opening state, loads the content version it was played with and enters the game scene;
 * only then does it hand the turns to ReplayController. That one loads every turn's chance
 * records, begins the match and shows the actions one at a time, each waiting for the display to
 * report back. At the end it names the winner, and closing that window leaves the match.
 */
#include "client/core/replays/ShowReplay.h"

#include <utility>

#include "base/AnswerOf.h"
#include "base/BusListener.h"
#include "base/Chain.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/match/EnterGameScene.h"
#include "client/core/match/MatchController.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/match/RemoteActionDisplay.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "platform/data/Json.h"
#include "platform/data/JsonFwd.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchDataSet.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/RealtimeEvent.h"
#include "wire/messages/Match.h"

namespace quill {

/// Plays a recorded match by the actions of both players, and says at the end who has won.
class ReplayController : public BusListener {
public:
    void postConstruct();
    /// Of the match that has just been loaded. `turns` are the records of its turns by number, from
    /// "0" on.
    void startReplay(const Replay& replay, json::object turns);

private:
    Chain<> play(Replay replay, json::object turns);
    Chain<> show(json::object action);
    void showEnd(const Replay& replay);
    void onShown();

    Inject<MatchController> controller_;
    Inject<MatchModel> match_;
    Inject<RemoteActionDisplay> display_;
    Inject<ReplayWatchedModel> watched_;
    Inject<TurnBegin> turns_;
    Inject<VictoryManager> victory_;
    Inject<WindowController> windows_;
    // Resumes the action being shown; empty while none is.
    Done shown_;
};

INJECTABLE(ReplayController)

using platform::member;

namespace {

constexpr Pause BETWEEN_ACTIONS{0.1};
// Added to the pause after a turn's last action.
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
    // The match data must be there before this call, or nothing is played or marked as watched.
    if (!match_->matchData()) return;
    watched_->watched(replay._id);
    match_->run(play(replay, std::move(turns)));
}

Chain<> ReplayController::play(Replay replay, json::object turns) {
    // A first pass over all turns, before the match begins. Numbers are shifted by one: record "0"
    // is loaded as turn -1, record "3" as turn 2.
    for (std::int32_t turn = 0; const json::object* record = recordOf(turns, turn); ++turn) {
        match_->matchData()->loadChance(*record, turn - 1);
    }
    turns_->execute(false);
    controller_->startMusic();
    // Ends at the first number without a record. The pointers stay valid across the waits because
    // the turns belong to the coroutine.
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
        // Must be in place before the display starts, since the action may be over before show()
        // returns.
        shown_ = std::move(done);
        display_->displayCompleteCallback = life_.guard([this] { onShown(); });
        display_->show(action);
    });
    // Taken back, so that later displays don't report to the replay.
    display_->displayCompleteCallback = {};
}

void ReplayController::onShown() {
    // Both the display's callback and the surrender event end up here. Clearing first makes the
    // second one harmless, and keeps the next action's callback, which done() may set, from being
    // lost.
    if (const Done done = std::exchange(shown_, {})) done();
}

void ReplayController::showEnd(const Replay& replay) {
    const std::string& victor = victory_->checkForVictor();
    // No end window is opened when the recorded actions lead to no decision.
    if (victor.empty()) return;
    const bool isTie = victor == VictoryManager::TIE;
    ReplayEnd end{replay.turnCount, {}};
    if (!isTie) {
        // The victor is a player id, while the window wants the name from the recording.
        const bool isFirst = victor == match_->current()->player1;
        end.winner = isFirst ? replay.player1.name : replay.player2.name;
    }
    const auto data = std::make_shared<DataMap>();
    // The viewer took no side, so a win of either player is passed as a victory.
    data->set("result", wire::MatchRedeemed{.victory = !isTie, .isTie = isTie});
    data->set("replay", std::move(end));
    const auto popup = windows_->showWindow(Windows::END_OF_GAME, data);
    popup->events().listen(WindowResult::CLOSED, life_, [this] { send(MatchEvent::EXIT); });
}

INJECTABLE(ShowReplay)

namespace {

/// Without a match when the recording has none.
MatchDataSet readBegin(const wire::ReplayBegin& begin) {
    // The caller tells this case by the null match.
    if (begin.match.empty() || begin.matchData.empty()) return {};
    MatchDataSet set =
        MatchDataSet::read(begin.match, begin.matchData, std::make_shared<const json::object>());
    // Marked before the scene sees the match.
    set.match->isReplay = true;
    return set;
}

}  // namespace

void ShowReplay::execute(const Replay& replay) {
    // Nothing happens when the loading can't begin. Otherwise end() follows show() on whichever
    // path it returns, so each begun loading is ended.
    if (beginLoadingForThis()) run(show(replay), [this] { end(); });
}

void ShowReplay::end() {
    loading_->setLoadingMatch({});
    endLoadingForThis();
}

Chain<> ShowReplay::show(Replay replay) {
    const auto recorded = co_await fetch(replay._id);
    // Without a recording it ends quietly; the dialog is for one that arrived but can't be played.
    if (!recorded) co_return;
    const MatchDataSet set = readBegin(recorded->beginState);
    const auto load = [&](auto done) {
        // Reads the match, so it may run only after the null check below, which the order of the
        // condition ensures.
        content_->loadSpecificVersion(set.match->version, std::move(done));
    };
    if (!set.match || !co_await answerOf<bool>(load)) {
        dialogs_->basic(localeText("replay.corrupt"));
        co_return;
    }
    current_->replay = replay;
    loading_->setLoadingMatch(set.match->id);
    windows_->hideAll();
    // The replay needs the match that the scene sets up, hence the wait.
    co_await scene_->show(set);
    controller_->startReplay(replay, recorded->turns);
}

Chain<std::optional<wire::RecordedMatch>> ShowReplay::fetch(std::string matchId) {
    // An answer to an earlier request may still come.
    const auto judge = [matchId](const wire::ReplayOfMatch& answer) {
        if (!answer.replay) return Judgement::WRONG;
        // An answer for another match is passed over and the wait goes on, whereas one without a
        // recording is refused.
        return answer.replay->beginState._id == matchId ? Judgement::RIGHT : Judgement::OTHERS;
    };
    const auto answer = co_await meta_->ask(wire::GetReplay{matchId}, judge);
    if (!answer) co_return std::nullopt;
    co_return answer->replay;
}

}  // namespace quill
