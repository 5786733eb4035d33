#include "client/core/match/LoadMatch.h"

#include "base/AnswerOf.h"
#include "base/GenericIdService.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/match/RealtimeTurnTimer.h"
#include "client/core/servers/DecryptCommunication.h"
#include "client/framework/app/AppPauseState.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchDataDtoBuilder.h"

namespace quill {

INJECTABLE(LoadMatch)

namespace {

constexpr double PATIENCE = 8;  // seconds

}  // namespace

void LoadMatch::postConstruct() {
    socket_->addListener(life_, this, &LoadMatch::onReply);
    // The server says it on each new connection; what was asked through the old one may be lost.
    socket_->addListener(life_, this, &LoadMatch::askAgain);
}

Chain<MatchDataSet> LoadMatch::load(std::string matchId, std::string serverName) {
    const MatchDataSet set = co_await answerOf<MatchDataSet>([&](auto done) {
        // Only the list may keep it: it keeps these steps, and they would keep it for ever.
        const auto request =
            std::make_shared<Request>(Request{matchId, serverName, std::move(done)});
        requests_.push_back(request);
        after(PATIENCE, [this, request] { finish(request, {}); });
        ask(*request);
    });
    const auto load = [&](auto done) {
        content_->loadSpecificVersion(set.match->version, std::move(done));
    };
    if (!set.match) co_return MatchDataSet();
    const bool isLoaded = co_await answerOf<bool>(load);
    co_return isLoaded ? set : MatchDataSet();
}

void LoadMatch::ask(const Request& request) {
    socket_->send(request.serverName, wire::GetMatch{request.matchId, ids_->getNewId()});
}

void LoadMatch::askAgain(const wire::UpdateStatus&) {
    for (const RequestPtr& request : requests_) ask(*request);
}

void LoadMatch::onReply(const wire::MatchLoaded& message) {
    if (!pauseState_->paused()) return take(message);
    pauseState_->unpauseCallback(life_.guard([this, message] { take(message); }));
}

void LoadMatch::take(const wire::MatchLoaded& message) {
    for (const RequestPtr& request : std::vector(requests_)) {
        // Each gets pieces of its own.
        if (request->matchId == message.matchId) finish(request, parse(message));
    }
}

void LoadMatch::finish(const RequestPtr& request, MatchDataSet set) {
    if (std::erase(requests_, request) == 0) return;
    std::exchange(request->loaded, nullptr)(std::move(set));
}

MatchDataSet LoadMatch::parse(const wire::MatchLoaded& reply) const {
    json::value response = reply.response.value_or(nullptr);
    if (response.is_string()) response = cipher_->decrypt(json::string_view(response.get_string()));
    if (!response.is_object()) return {};
    auto loaded = wire::read<wire::LoadedMatch>(response.get_object());
    if (loaded.match.empty()) return {};

    MatchDataDtoBuilder::uncompress(loaded.matchData);
    MatchDataSet set = MatchDataSet::read(loaded.match, loaded.matchData);

    const std::int32_t seconds = loaded.turnExpiresIn.value_or(0);
    if (seconds != 0) timer_->setExpiresOf(set.match->id, seconds, set.state->turnCount);
    if (loaded.supportContext) {
        set.supportContext = std::make_shared<const json::object>(*loaded.supportContext);
    }
    return set;
}

}  // namespace quill
