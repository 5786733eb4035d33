#pragma once

#include <memory>
#include <string>

#include "base/Inject.h"

namespace quill {

class FastEventBus;
class HttpBus;
struct RemoteRequest;
struct RemoteResponse;

/// Tells the bus how requests fare, and what else the server says in its replies.
class RemoteMessagesDispatcher {
public:
    void dispatchStart(const std::shared_ptr<RemoteRequest>& request);
    void dispatch(const RemoteResponse& response);
    void dispatchError(const std::shared_ptr<RemoteRequest>& request, const std::string& error,
                       const std::string& code);

private:
    Inject<FastEventBus> fastBus_;
    Inject<HttpBus> httpBus_;
};

}  // namespace quill
