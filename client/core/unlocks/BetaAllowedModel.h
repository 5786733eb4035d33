#pragma once

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class SocketService;

/// Whether the server lets this player change to its test environment.
class BetaAllowedModel : public BusListener {
public:
    void postConstruct();

    bool allowed() const { return allowed_; }

private:
    void onAllowed(const platform::Message&) { allowed_ = true; }
    void forget() { allowed_ = false; }

    Inject<SocketService> socket_;
    bool allowed_ = false;
};

}  // namespace quill
