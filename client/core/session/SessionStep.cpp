#include "client/core/session/SessionStep.h"

#include <utility>

#include "client/core/account/User.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/identity/UserEvent.h"

namespace quill {

void SessionStep::postConstruct() {
    listen(UserEvent::CHANGED, &SessionStep::onUserChanged);
    // Some refusals are told here alone.
    listen(HttpEvent::FAIL, &SessionStep::onHttpFailure);
}

bool SessionStep::isDone() { return user_->hasId() && doneFor_ == user_->userId(); }

void SessionStep::execute(Callback callback) {
    if (isDone()) return callback(true);
    waiting_.push_back(std::move(callback));
    if (waiting_.size() == 1) begin();
}

void SessionStep::ask(const std::string& request) {
    attempt_.renew();
    request_ = std::make_shared<RemoteRequest>(request);
    http_->get(request_, attempt_.guard([this](const json::value& reply) { end(take(reply)); }));
}

void SessionStep::askMeta(MetaQuestion question) {
    attempt_.renew();
    run(attempt_, hear(std::move(question)));
}

Chain<> SessionStep::hear(MetaQuestion question) {
    const auto answer = co_await requests_->ask(std::move(question));
    end(answer && take(answer->values()));
}

void SessionStep::onHttpFailure(const RequestFailure& failure) {
    if (request_ && failure.request == request_) end(false);
}

// What was asked for the user before is of no use to this one. Who logs out and in again needs it
// anew, too: the models have forgotten it.
void SessionStep::onUserChanged() {
    reset();
    if (waiting_.empty()) return;
    if (user_->hasId()) {
        begin();
    } else {
        end(false);
    }
}

void SessionStep::end(bool success) {
    attempt_.renew();
    request_.reset();
    if (success) doneFor_ = user_->userId();
    for (const Callback& callback : std::exchange(waiting_, {})) callback(success);
}

}  // namespace quill
