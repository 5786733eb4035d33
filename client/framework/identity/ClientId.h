#pragma once

#include <functional>
#include <string>

#include "base/Inject.h"

namespace platform {
class Clock;
}

namespace quill {

class GenericIdService;
class ILocalStorage;

/// The random identity of this installation. It needs the general store to be ready.
class ClientId {
public:
    const std::string& getId();
    /// Called once for a new identity, also for one that was made before this call.
    void setOnNewGuidCreated(std::function<void()> callback);

private:
    Inject<ILocalStorage> storage_;
    Inject<GenericIdService> ids_;
    Inject<platform::Clock> clock_;
    std::string id_;
    std::function<void()> onNewGuidCreated_;
    bool unannounced_ = false;
};

}  // namespace quill
