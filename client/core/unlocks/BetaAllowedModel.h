#pragma once

#include "base/BusListener.h"
#include "wire/messages/Session.h"

namespace quill {

class SocketService;

/// Whether the account may play on the test servers, which a server says after each login.
class BetaAllowedModel : public BusListener {
public:
    void postConstruct();
    bool allowed() const { return allowed_; }

private:
    void allow(const wire::BetaAllowed&) { allowed_ = true; }
    void forget() { allowed_ = false; }

    Inject<SocketService> socket_;
    bool allowed_ = false;
};

}  // namespace quill
