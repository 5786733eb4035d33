#include "client/core/replays/ShowReplay.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/match/EnterGameScene.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/replays/ReplayController.h"
#include "client/core/replays/ReplayWatchedModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchDataSet.h"

namespace quill {

INJECTABLE(ShowReplay)

namespace {

/// Without a match when the recording has none.
MatchDataSet readBegin(const wire::ReplayBegin& begin) {
    if (begin.match.empty() || begin.matchData.empty()) return MatchDataSet({});
    const auto match = std::make_shared<Match>();
    match->load(begin.match);
    match->isReplay = true;
    const auto data = std::make_shared<MatchData>();
    data->load(begin.matchData);
    MatchDataSet set(match->id);
    set.setData(match, data);
    set.supportContext = std::make_shared<const json::object>();
    return set;
}

}  // namespace

void ShowReplay::execute(const Replay& replay) {
    if (beginLoadingForThis()) run(show(replay), [this] { end(); });
}

void ShowReplay::end() {
    loading_->setLoadingMatch({});
    endLoadingForThis();
}

Chain<> ShowReplay::show(Replay replay) {
    const auto recorded = co_await fetch(replay._id);
    if (!recorded) co_return;
    const MatchDataSet set = readBegin(recorded->beginState);
    const bool isWhole = set.match && co_await loadContent(set.match->version);
    if (!isWhole) {
        dialogs_->basic(localeText("replay.corrupt"));
        co_return;
    }
    current_->replay = replay;
    loading_->setLoadingMatch(set.matchId);
    co_await answered([&](Done done) { board_->loadNewMatch(set, std::move(done)); });
    windows_->hideAll();
    co_await scene_->show();
    watched_->watched(set.matchId);
    controller_->startReplay(replay, recorded->turns);
}

Chain<std::optional<wire::RecordedMatch>> ShowReplay::fetch(std::string matchId) {
    // An answer to an earlier request may still come.
    const auto judge = [matchId](const wire::ReplayOfMatch& answer) {
        if (!answer.replay) return Judgement::WRONG;
        return answer.replay->beginState._id == matchId ? Judgement::RIGHT : Judgement::OTHERS;
    };
    const auto answer = co_await meta_->ask(wire::GetReplay{matchId}, judge);
    if (!answer) co_return std::nullopt;
    co_return answer->replay;
}

Chain<bool> ShowReplay::loadContent(std::string version) {
    const auto isReady = std::make_shared<bool>();
    co_await answered([&](Done done) {
        content_->loadSpecificVersion(version, [isReady, done](bool success) {
            *isReady = success;
            done();
        });
    });
    co_return *isReady;
}

}  // namespace quill
