#include "client/core/replays/ShowReplay.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/match/EnterGameScene.h"
#include "client/core/match/MatchLoadingModel.h"
#include "client/core/replays/ReplayController.h"
#include "client/core/replays/ReplayWatchedModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "platform/data/Json.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchDataSet.h"
#include "wire/messages/Replays.h"

namespace quill {

INJECTABLE(ShowReplay)

using platform::member;

namespace {

/// Without a match when the document has none.
MatchDataSet readBegin(const json::value& begin) {
    const auto* record = member(begin, "match").if_object();
    const auto* state = member(begin, "matchData").if_object();
    if (!record || !state) return MatchDataSet({});
    const auto match = std::make_shared<Match>();
    match->load(*record);
    match->isReplay = true;
    const auto data = std::make_shared<MatchData>();
    data->load(*state);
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
    const auto document = co_await fetch(replay.id);
    if (!document) co_return;
    const MatchDataSet set = readBegin(document->at("beginState"));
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
    controller_->startReplay(replay, document->record("turns").values());
}

Chain<std::optional<Received>> ShowReplay::fetch(std::string matchId) {
    // An answer to an earlier request may still come.
    const auto judge = [matchId](const Received& answer) {
        const std::string id =
            answer.record("replay").record("beginState").record("match").text("_id");
        if (!id.empty() && id != matchId) return Judgement::OTHERS;
        return answer.at("replay").is_object() ? Judgement::RIGHT : Judgement::WRONG;
    };
    const auto answer = co_await meta_->ask(wire::GetReplay{matchId}, judge);
    if (!answer) co_return std::nullopt;
    co_return answer->record("replay");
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
