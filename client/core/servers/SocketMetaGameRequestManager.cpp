#include "client/core/servers/SocketMetaGameRequestManager.h"

#include <algorithm>
#include <utility>

#include "base/Injector.h"
#include "client/controller/DialogPopupController.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameDataRequest.h"
#include "client/core/servers/SocketMetaGameRequest.h"
#include "client/framework/identity/UserEvent.h"
#include "wire/messages/Session.h"

namespace quill {

INJECTABLE(SocketMetaGameDataRequest)
INJECTABLE(SocketMetaGameRequestManager)

// Whoever waits for an answer keeps the question alive, and the question keeps them.
SocketMetaGameRequestManager::~SocketMetaGameRequestManager() {
    for (const Request& request : requests_) request->drop();
}

void SocketMetaGameRequestManager::postConstruct() {
    listen(SERVER_CONFIG_UPDATED, &SocketMetaGameRequestManager::onLogin);
    listen(UserEvent::CHANGED, &SocketMetaGameRequestManager::forgetUnanswered);
    addListener(wire::DiskFull::ROUTE, life_, this, &SocketMetaGameRequestManager::onDiskFull);
}

/// Whoever reads that there was no answer tries again at once. Later they have seen how things
/// stand.
void SocketMetaGameRequestManager::onLogin() {
    constexpr double A_MINUTE = 60;
    after(A_MINUTE, &SocketMetaGameRequestManager::forgetBefore, ++logins_);
}

void SocketMetaGameRequestManager::forgetBefore(int login) {
    std::erase_if(unanswered_, [&](const auto& entry) { return entry.second.login < login; });
}

void SocketMetaGameRequestManager::forget(std::string_view route) {
    std::erase_if(unanswered_, [&](const auto& entry) { return entry.first.starts_with(route); });
}

// Questions tell their players themselves. All else, such as a move, is said again and again, and
// the player told once a minute.
void SocketMetaGameRequestManager::onDiskFull(const platform::Message& message) {
    const bool isAnswer = Received(message).has("requestId");
    if (!isAnswer && !dialogs_->knowsDiskFull()) dialogs_->diskFull();
}

bool SocketMetaGameRequestManager::isWaiting() const {
    return std::ranges::any_of(requests_, &SocketMetaGameRequest::isOpen);
}

SocketMetaGameRequestManager::Request SocketMetaGameRequestManager::begin(MetaQuestion question,
                                                                          MetaCallback callback) {
    std::erase_if(requests_, [](const Request& request) { return !request->isOpen(); });
    const auto shared = std::ranges::find_if(requests_, [&](const Request& request) {
        return request->question().options.isShared && request->question().route == question.route;
    });
    if (question.options.isShared && shared != requests_.end()) {
        (*shared)->join(std::move(callback), question.options.background);
        return *shared;
    }
    const auto request = injector_->instantiate<SocketMetaGameRequest>();
    requests_.push_back(request);
    request->request(std::move(question), std::move(callback));
    return request;
}

Chain<std::optional<Received>> SocketMetaGameRequestManager::ask(MetaQuestion question) {
    const std::string wanted = question.route + platform::writeJson(question.data);
    const std::string answerRoute = question.answerRoute;
    const auto late = question.late;
    if (const auto known = unanswered_.extract(wanted)) question.options.id = known.mapped().id;
    const auto alive = life_.watch();
    Request request;
    co_await answered(
        [&](Done done) { request = begin(std::move(question), [done](bool) { done(); }); });
    if (request->isSilent() && !alive.expired()) {
        unanswered_[wanted] = {request->question().options.id, late, logins_};
        addListener(answerRoute, life_, this, &SocketMetaGameRequestManager::onLateAnswer);
    }
    co_return request->answer();
}

void SocketMetaGameRequestManager::onLateAnswer(const platform::Message& message) {
    const Received heard(message);
    const std::string id = heard.text("requestId");
    const auto known =
        std::ranges::find_if(unanswered_, [&](const auto& entry) { return entry.second.id == id; });
    if (known == unanswered_.end()) return;
    const auto late = unanswered_.extract(known).mapped().late;
    if (late) late(heard);
}

void SocketMetaGameRequestManager::request(const std::string& route, const platform::Message& data,
                                           MetaCallback callback, SocketRequestOptions options) {
    ask({.route = route, .data = data ? *data : json::object(), .options = std::move(options)},
        std::move(callback));
}

std::vector<SocketMetaGameRequestManager::Request> SocketMetaGameRequestManager::open(
    std::string_view route) const {
    std::vector<Request> open;
    std::ranges::copy_if(requests_, std::back_inserter(open), [route](const Request& request) {
        return request->question().route == route;
    });
    return open;
}

void SocketMetaGameRequestManager::onSuccess(std::string_view route) {
    for (const Request& request : open(route)) request->success();
}

void SocketMetaGameRequestManager::failure(std::string_view route) {
    for (const Request& request : open(route)) request->failure();
}

}  // namespace quill
