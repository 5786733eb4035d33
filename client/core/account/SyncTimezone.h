#pragma once

#include "base/BusListener.h"

namespace platform {
class Clock;
class NativeStage;
}  // namespace platform

namespace quill {

class ILocalStorage;
class RemoteRequestService;
class User;

/// Tells the server the account's time zone every other day.
class SyncTimezone : public BusListener {
public:
    void postConstruct();

private:
    void check();
    bool isDue(const std::string& key) const;

    Inject<ILocalStorage> storage_;
    Inject<RemoteRequestService> http_;
    Inject<User> user_;
    Inject<platform::Clock> clock_;
    Inject<platform::NativeStage> stage_;
};

}  // namespace quill
