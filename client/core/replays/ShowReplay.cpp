#include "client/core/replays/ShowReplay.h"

#include "base/AnswerOf.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/match/EnterGameScene.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/replays/ReplayController.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchDataSet.h"

namespace quill {

INJECTABLE(ShowReplay)

namespace {

/// Without a match when the recording has none.
MatchDataSet readBegin(const wire::ReplayBegin& begin) {
    if (begin.match.empty() || begin.matchData.empty()) return {};
    MatchDataSet set =
        MatchDataSet::read(begin.match, begin.matchData, std::make_shared<const json::object>());
    set.match->isReplay = true;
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
    const auto load = [&](auto done) {
        content_->loadSpecificVersion(set.match->version, std::move(done));
    };
    if (!set.match || !co_await answerOf<bool>(load)) {
        dialogs_->basic(localeText("replay.corrupt"));
        co_return;
    }
    current_->replay = replay;
    loading_->setLoadingMatch(set.match->id);
    windows_->hideAll();
    co_await scene_->show(set);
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

}  // namespace quill
