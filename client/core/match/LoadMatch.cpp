#include "client/core/match/LoadMatch.h"

#include "base/GenericIdService.h"
#include "client/core/match/RealtimeTurnTimer.h"
#include "client/core/servers/DecryptCommunication.h"
#include "client/framework/app/AppPauseState.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchDataDtoBuilder.h"
#include "rules/state/match/MatchDataSet.h"

namespace quill {

INJECTABLE(LoadMatch)

using platform::member;

namespace {

constexpr double PATIENCE = 8;  // seconds

}  // namespace

void LoadMatch::postConstruct() {
    socket_->addListener("matchLoaded", life_, this, &LoadMatch::onReply);
    // The server says it on each new connection; what was asked through the old one may be lost.
    socket_->addListener("updateStatus", life_, this, &LoadMatch::askAgain);
}

Chain<MatchDataSet> LoadMatch::load(std::string matchId, std::string serverName) {
    const auto request = std::make_shared<Request>();
    request->matchId = matchId;
    request->serverName = serverName;
    co_await answered([&](Done done) {
        request->loaded = std::move(done);
        requests_.push_back(request);
        after(PATIENCE, [this, request] { finish(request, MatchDataSet(request->matchId)); });
        ask(*request);
    });
    co_return request->set;
}

void LoadMatch::ask(const Request& request) {
    const json::object message = {
        {"matchId", request.matchId}, {"requestId", ids_->getNewId()}, {"v2Protocol", true}};
    socket_->send(request.serverName, "getMatch", std::make_shared<json::object>(message));
}

void LoadMatch::askAgain(const platform::Message&) {
    for (const RequestPtr& request : requests_) ask(*request);
}

void LoadMatch::onReply(const platform::Message& message) {
    if (!pauseState_->paused()) return take(message);
    pauseState_->unpauseCallback(life_.guard([this, message] { take(message); }));
}

void LoadMatch::take(const platform::Message& message) {
    const std::string matchId = toPlainText(member(*message, "matchId"));
    for (const RequestPtr& request : std::vector(requests_)) {
        // Each gets pieces of its own.
        if (request->matchId == matchId) finish(request, parse(*message));
    }
}

void LoadMatch::finish(const RequestPtr& request, const MatchDataSet& set) {
    if (std::erase(requests_, request) == 0) return;
    request->set = set;
    std::exchange(request->loaded, nullptr)();
}

MatchDataSet LoadMatch::parse(const json::object& reply) const {
    MatchDataSet set(toPlainText(member(reply, "matchId")));
    json::value response = member(reply, "response");
    if (response.is_string()) response = cipher_->decrypt(json::string_view(response.get_string()));
    const auto* record = member(response, "match").if_object();
    if (!record || record->empty()) return set;

    const auto match = std::make_shared<Match>();
    match->load(*record);
    json::value content = member(response, "matchData");
    json::object state = content.is_object() ? std::move(content.get_object()) : json::object();
    MatchDataDtoBuilder::uncompress(state);
    const auto data = std::make_shared<MatchData>();
    data->load(state);
    set.setData(match, data);

    const std::int32_t seconds = toWhole(member(response, "turnExpiresIn"));
    if (seconds != 0) timer_->setExpiresOf(match->id, seconds, data->turnCount);
    if (const auto* support = member(response, "supportContext").if_object()) {
        set.supportContext = std::make_shared<const json::object>(*support);
    }
    return set;
}

}  // namespace quill
