#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/controller/BusDispatcher.h"
#include "platform/data/JsonFwd.h"

namespace quill {

struct MetaQuestion;
class RemoteRequestService;
class SocketMetaGameRequestManager;
class User;
struct RemoteRequest;
struct RequestFailure;

/// Something that is done once for each user when they begin to play. Whoever asks while it is
/// under way hears how that ends, and it always ends.
class SessionStep : public BusDispatcher {
public:
    using Callback = std::function<void(bool success)>;

    void postConstruct();
    void execute(Callback callback);
    /// It is to be done again.
    void reset() { doneFor_.clear(); }
    bool isDone();

protected:
    /// Asks the server, in one of the two ways below.
    virtual void begin() = 0;
    void ask(const std::string& request);
    void askMeta(MetaQuestion question);

    /// Whether the answer will do.
    virtual bool take(const json::value& /*answer*/) { return true; }

    Inject<RemoteRequestService> http_;
    Inject<SocketMetaGameRequestManager> requests_;
    Inject<User> user_;

private:
    Chain<> hear(MetaQuestion question);
    void onUserChanged();
    void onHttpFailure(const RequestFailure& failure);
    void end(bool success);

    std::string doneFor_;  // a user's id
    std::vector<Callback> waiting_;
    std::shared_ptr<RemoteRequest> request_;
    platform::Lifetime attempt_;
};

}  // namespace quill
