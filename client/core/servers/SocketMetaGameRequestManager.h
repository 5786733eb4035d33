#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/Received.h"
#include "base/ServerLoaded.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"
#include "wire/Record.h"

namespace quill {

class DialogPopupController;
class Injector;
class SocketMetaGameRequest;

struct SocketRequestOptions {
    double timeout = 5;  // seconds that each try waits
    std::string serverName = ServerName::META_GAME_SERVER;
    /// The first failure is the last one, without a dialog.
    bool noRetry = false;
    /// The player isn't told of a failure.
    bool background = false;
    /// The same for silence alone: whoever asks looks first what became of the request.
    bool looksAgain = false;
    /// Whoever asks the same meanwhile hears the same answer. When none comes, the change to the
    /// screen that needs it is cancelled.
    bool isShared = false;
    /// Of the same request, made before; empty: a new one.
    std::string id = {};
};

/// What an answer is to whoever has asked.
enum class Judgement {
    RIGHT,   // it ends the question
    WRONG,   // the question is asked again, unless that was the last time
    OTHERS,  // it belongs to another question
};

/// For whatever may go better the next time, when the answer tells of an error.
inline constexpr auto withoutError = [](const auto& answer) {
    if constexpr (std::is_same_v<std::decay_t<decltype(answer)>, Received>) {
        return isSomething(answer.at("error")) ? Judgement::WRONG : Judgement::RIGHT;
    } else {
        return answer.error.empty() ? Judgement::RIGHT : Judgement::WRONG;
    }
};

/// Something to be asked, and how its answer is known.
struct MetaQuestion {
    std::string route;
    std::string answerRoute;
    json::object data = {};
    /// Without one, any answer is right.
    std::function<Judgement(const Received&)> judge = {};
    SocketRequestOptions options = {};
    /// Hears an answer that comes when the question was given up, unless it was asked again.
    std::function<void(const Received&)> late = {};
};
using MetaCallback = std::function<void(bool success)>;

template <class Question>
using JudgeOf =
    std::type_identity_t<std::function<Judgement(const wire::AnswerTo<Question>& answer)>>;

/// The question that a record asks, which names both routes.
template <wire::IsQuestion Question>
MetaQuestion metaQuestion(Question question, JudgeOf<Question> judge = {},
                          SocketRequestOptions options = {}) {
    MetaQuestion asked{.route = Question::ROUTE,
                       .answerRoute = wire::answerRoute<Question>(),
                       .data = wire::write(std::move(question)),
                       .options = std::move(options)};
    if (judge) {
        asked.judge = [judge](const Received& heard) {
            return judge(wire::read<wire::AnswerTo<Question>>(heard));
        };
    }
    return asked;
}

/// Questions over a socket: sent, tried again, and answered once.
class SocketMetaGameRequestManager : public BusListener {
public:
    ~SocketMetaGameRequestManager() override;
    void postConstruct();

    /// Waits for the answer; none when nothing right has come, of which the player was told then.
    /// Who asks the same again before the server has spoken repeats the first question, so that
    /// nothing is bought or chosen twice.
    ///
    ///     const auto answer = co_await meta_->ask(wire::DeleteQuest{name});
    template <wire::IsQuestion Question>
    Chain<std::optional<wire::AnswerTo<Question>>> ask(Question question,
                                                       JudgeOf<Question> judge = {},
                                                       SocketRequestOptions options = {}) {
        const auto answer =
            co_await ask(metaQuestion(std::move(question), std::move(judge), std::move(options)));
        if (!answer) co_return std::nullopt;
        co_return wire::read<wire::AnswerTo<Question>>(*answer);
    }
    /// The same for routes that are only known while the client runs.
    Chain<std::optional<Received>> ask(MetaQuestion question);
    /// For whoever hears the answers anyway: tells whether one has come.
    void ask(MetaQuestion question, MetaCallback callback) {
        begin(std::move(question), std::move(callback));
    }

    // The same for whoever judges the answers, too, and reports them here: that resolves every
    // request of the route that waits.
    void request(const std::string& route, const platform::Message& data,
                 MetaCallback callback = {}, SocketRequestOptions options = {});
    void onSuccess(std::string_view route);
    /// The request is tried again, unless it may not or was tried too often.
    void failure(std::string_view route);

    /// As SocketService::addListener().
    template <class... Listener>
    void addListener(Listener&&... listener) {
        socket_->addListener(std::forward<Listener>(listener)...);
    }
    template <class Owner, class Class>
    void removeListener(std::string_view route, Owner* owner,
                        void (Class::*method)(const platform::Message&)) {
        socket_->removeEventListener(route, owner, method);
    }
    /// The player has seen what became of such questions: who asks again wants more.
    void forget(std::string_view route);
    /// Whether an answer is still to come.
    bool isWaiting() const;

private:
    using Request = std::shared_ptr<SocketMetaGameRequest>;
    Request begin(MetaQuestion question, MetaCallback callback);
    std::vector<Request> open(std::string_view route) const;
    void onLateAnswer(const platform::Message& message);
    void onDiskFull(const platform::Message& message);
    void onLogin();
    void forgetBefore(int login);
    void forgetUnanswered() { unanswered_.clear(); }

    Inject<Injector> injector_;
    Inject<SocketService> socket_;
    Inject<DialogPopupController> dialogs_;
    std::vector<Request> requests_;
    struct Unanswered {
        std::string id;
        std::function<void(const Received&)> late;
        int login = 0;  // after which it was given up
    };
    /// Questions that were given up while the server was silent, by what was asked.
    std::map<std::string, Unanswered> unanswered_;
    int logins_ = 0;
};

}  // namespace quill
