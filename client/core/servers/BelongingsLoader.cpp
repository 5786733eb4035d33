#include "client/core/servers/BelongingsLoader.h"

#include <utility>

#include "client/controller/MenuEvent.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/UserEvent.h"

namespace quill {

namespace {

// Seconds. All servers are back at about the same time.
constexpr double SOON = 1;
constexpr double LATER = 30;

}  // namespace

void BelongingsLoader::postConstruct() {
    // What was said to nobody, before the first login or during a break, is lost.
    listen(SERVER_CONFIG_UPDATED, &BelongingsLoader::refresh);
    listen(UserEvent::CHANGED, &BelongingsLoader::forget);
}

void BelongingsLoader::reload() {
    isNeeded_ = true;
    ask();
}

void BelongingsLoader::refresh() { restart(SOON, &BelongingsLoader::ask); }

// The next user's start data bring their own.
void BelongingsLoader::forget() {
    cancel(&BelongingsLoader::ask);
    attempt_.renew();
    isNeeded_ = false;
}

void BelongingsLoader::ask() {
    attempt_.renew();
    isOutdated_ = false;
    const auto request = std::make_shared<RemoteRequest>(request_);
    request->noFailDispatch = !isNeeded_;
    request->onFail = attempt_.guard([this] { onFailure(); });
    http_->get(request, attempt_.guard([this](const json::value& reply) { onAnswer(reply); }));
}

void BelongingsLoader::onAnswer(const json::value& reply) {
    if (isOutdated_) return ask();
    isNeeded_ = false;
    take(reply);
}

void BelongingsLoader::onFailure() {
    if (std::exchange(isNeeded_, false)) return giveUp();
    restart(LATER, &BelongingsLoader::ask);
}

void BelongingsLoader::giveUp() { send(MenuEvent::CRITICAL_FAILURE_REBOOT); }

}  // namespace quill
