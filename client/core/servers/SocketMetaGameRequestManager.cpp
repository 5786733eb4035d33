#include "client/core/servers/SocketMetaGameRequestManager.h"

#include <algorithm>
#include <utility>

#include "base/Injector.h"
#include "base/ServerLoaded.h"
#include "client/core/servers/SocketMetaGameRequest.h"

namespace quill {

INJECTABLE(SocketMetaGameRequestManager)

namespace {

/// Hears the answers to one question.
struct Ear {
    void onAnswer(const platform::Message& message) {
        const Received heard(message);
        if (answer || request.isOthers(heard)) return;
        const Judgement judgement = question.judge ? question.judge(heard) : Judgement::RIGHT;
        if (judgement == Judgement::WRONG) request.failure();
        if (judgement != Judgement::RIGHT) return;
        answer = heard;
        request.success();
    }

    SocketMetaGameRequest& request;
    const MetaQuestion& question;
    std::optional<Received> answer = {};
    platform::Lifetime life = {};
};

}  // namespace

Judgement withoutError(const Received& answer) {
    return isSomething(answer.at("error")) ? Judgement::WRONG : Judgement::RIGHT;
}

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

Chain<std::optional<Received>> SocketMetaGameRequestManager::ask(MetaQuestion question) {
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
