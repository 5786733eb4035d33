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
#include "rules/match/Match.h"
#include "rules/match/MatchData.h"
#include "rules/match/MatchDataSet.h"
#include "rules/pieces/ChangeCombatObjects.h"

namespace quill {

INJECTABLE(ShowReplay)

using platform::member;

namespace {

constexpr const char* ROUTE = "getReplay";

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

void ShowReplay::postConstruct() {
    requests_->addListener("getReplayResult", life_, this, &ShowReplay::onDocument);
}

void ShowReplay::execute(const Replay& replay) {
    if (beginLoadingForThis()) run(show(replay), [this] { end(); });
}

void ShowReplay::end() {
    loading_->setLoadingMatch({}, {});
    endLoadingForThis();
}

Chain<> ShowReplay::show(Replay replay) {
    co_await fetch(replay.id);
    if (!document_) co_return;
    const platform::Message document = std::exchange(document_, nullptr);
    const MatchDataSet set = readBegin(member(*document, "beginState"));
    const bool isWhole = set.match && co_await loadContent(set.match->version);
    if (!isWhole) {
        dialogs_->basic(localeText("replay.corrupt"));
        co_return;
    }
    current_->replay = replay;
    loading_->setLoadingMatch(set.matchId, set.match->serverId);
    co_await answered([&](Done done) { board_->loadNewMatch(set, std::move(done)); });
    windows_->hideAll();
    co_await scene_->show();
    watched_->watched(set.matchId);
    const auto* turns = member(*document, "turns").if_object();
    controller_->startReplay(replay, turns ? *turns : json::object());
}

Chain<> ShowReplay::fetch(std::string matchId) {
    wanted_ = matchId;
    document_.reset();
    const json::object message = {{"matchId", matchId}};
    co_await answered([&](Done done) {
        requests_->request(ROUTE, std::make_shared<json::object>(message),
                           [done](bool) { done(); });
    });
    wanted_.clear();
}

void ShowReplay::onDocument(const platform::Message& message) {
    const json::value& replay = member(*message, "replay");
    const json::value& match = member(member(replay, "beginState"), "match");
    const std::string id = toPlainText(member(match, "_id"));
    // An answer to an earlier request may still come.
    if (wanted_.empty() || (!id.empty() && id != wanted_)) return;
    if (!replay.is_object()) return requests_->failure(ROUTE);
    document_ = std::make_shared<json::object>(replay.get_object());
    requests_->onSuccess(ROUTE);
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
