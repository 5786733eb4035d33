#pragma once

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class SocketService;

/// Whether the account has ever paid, as the server last said. Ours sells nothing, so it never
/// does.
class IsPayingUserModel : public BusListener {
public:
    /// Nobody listens at present.
    static constexpr platform::Event<> UPDATED{"StoreEvent.PAYING_STATUS_UPDATE"};

    void postConstruct();
    bool isPaying() const { return isPaying_; }

private:
    void onUpdate(const platform::Message& message);

    Inject<SocketService> socket_;
    bool isPaying_ = false;
};

}  // namespace quill
