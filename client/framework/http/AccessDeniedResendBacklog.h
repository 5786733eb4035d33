#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "base/BusListener.h"

namespace quill {

class RemoteRequestService;
struct RemoteRequest;
struct RequestFailure;

/// Keeps the requests that the server refused for want of a valid login, and sends them again once
/// the account is back.
class AccessDeniedResendBacklog : public BusListener {
public:
    void postConstruct();

    /// Drops the kept requests of the name: a fresh one is about to be sent.
    void purge(std::string_view route);

    void clear() { requests_.clear(); }

private:
    void onDenied(const RequestFailure& failure);
    void resend();

    Inject<RemoteRequestService> http_;
    std::vector<std::shared_ptr<RemoteRequest>> requests_;
};

}  // namespace quill
