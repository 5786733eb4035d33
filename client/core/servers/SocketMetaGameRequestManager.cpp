#include "client/core/servers/SocketMetaGameRequestManager.h"

#include <algorithm>
#include <utility>

#include "base/Injector.h"
#include "base/ServerLoaded.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameRequest.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Random.h"

namespace quill {

INJECTABLE(SocketMetaGameRequestManager)

namespace {

/// Hears the answers to one question.
struct Ear {
    void onAnswer(const platform::Message& message) {
        const Received heard(message);
        if (answer || request.isOthers(heard)) return;
        isSilent = false;
        const Judgement judgement = question.judge ? question.judge(heard) : Judgement::RIGHT;
        if (judgement == Judgement::WRONG) request.failure();
        if (judgement != Judgement::RIGHT) return;
        answer = heard;
        request.success();
    }

    SocketMetaGameRequest& request;
    const MetaQuestion& question;
    std::optional<Received> answer = {};
    bool isSilent = true;
    platform::Lifetime life = {};
};

}  // namespace

SocketMetaGameRequestManager::SocketMetaGameRequestManager() = default;

// Whoever waits for an answer keeps the question alive, and the question keeps them.
SocketMetaGameRequestManager::~SocketMetaGameRequestManager() {
    for (const auto& open : questions_) {
        if (const auto request = open.lock()) request->drop();
    }
}

bool SocketMetaGameRequestManager::isWaiting() const {
    return !pending_.empty() ||
           !std::ranges::all_of(questions_, &std::weak_ptr<SocketMetaGameRequest>::expired);
}

void SocketMetaGameRequestManager::postConstruct() {
    // After each break of the line the player sees how things stand.
    listen(SERVER_CONFIG_UPDATED, &SocketMetaGameRequestManager::forgetUnanswered);
    listen(UserEvent::CHANGED, &SocketMetaGameRequestManager::forgetUnanswered);
}

void SocketMetaGameRequestManager::onLateAnswer(const platform::Message& message) {
    const std::string id = Received(message).text("requestId");
    std::erase_if(unanswered_, [&](const auto& entry) { return entry.second == id; });
}

Chain<std::optional<Received>> SocketMetaGameRequestManager::ask(MetaQuestion question) {
    const std::string wanted = question.route + platform::writeJson(question.data);
    const auto known = unanswered_.extract(wanted);
    const std::string id = known ? known.mapped() : platform::secretText(16);
    question.options.id = id;
    const auto alive = life_.watch();
    const auto request = injector_->instantiate<SocketMetaGameRequest>();
    std::erase_if(questions_, [](const auto& question) { return question.expired(); });
    questions_.push_back(request);
    Ear ear{*request, question};
    addListener(question.answerRoute, ear.life, &ear, &Ear::onAnswer);
    co_await answered([&](Done done) {
        request->request(
            question.route, std::make_shared<json::object>(question.data), [done](bool) { done(); },
            question.options);
    });
    if (ear.isSilent && !alive.expired()) {
        unanswered_[wanted] = id;
        addListener(question.answerRoute, life_, this, &SocketMetaGameRequestManager::onLateAnswer);
    }
    co_return std::move(ear.answer);
}

void SocketMetaGameRequestManager::request(const std::string& route, platform::Message data,
                                           std::function<void(bool)> callback,
                                           SocketRequestOptions options) {
    const auto request = injector_->instantiate<SocketMetaGameRequest>();
    pending_[route].push_back(request);
    request->request(
        route, std::move(data),
        [this, route, request = request.get(), callback = std::move(callback)](bool success) {
            const auto done = take(route, request);
            if (callback) callback(success);
        },
        std::move(options));
}

std::shared_ptr<SocketMetaGameRequest> SocketMetaGameRequestManager::take(
    std::string_view route, const SocketMetaGameRequest* request) {
    const auto requests = pending_.find(route);
    const auto found =
        std::ranges::find(requests->second, request, &std::shared_ptr<SocketMetaGameRequest>::get);
    auto taken = std::move(*found);
    requests->second.erase(found);
    if (requests->second.empty()) pending_.erase(requests);
    return taken;
}

SocketMetaGameRequestManager::Requests SocketMetaGameRequestManager::pending(
    std::string_view route) const {
    const auto found = pending_.find(route);
    return found == pending_.end() ? Requests() : found->second;
}

void SocketMetaGameRequestManager::onSuccess(std::string_view route) {
    for (const auto& request : pending(route)) request->success();
}

void SocketMetaGameRequestManager::failure(std::string_view route) {
    for (const auto& request : pending(route)) request->failure();
}

}  // namespace quill
