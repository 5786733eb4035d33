#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "platform/data/Json.h"

namespace quill {

class ILocalStorage;
class User;

/// What waits to reach a server, oldest first. It is kept on the device with its account, so it
/// also goes out after a restart, and what another account has left there waits until that is back.
class Outbox {
public:
    /// `repo`: where the device keeps it.
    explicit Outbox(std::string_view repo) : repo_(repo) {}

    /// Takes up what the present account has left; false when it is the same as before.
    bool changeAccount();
    void add(json::object message);
    /// After any other change of them.
    void keep();

    std::deque<json::object> messages;

private:
    Inject<ILocalStorage> storage_;
    Inject<User> user_;
    std::string repo_;
    std::string owner_;  // whose messages these are
};

}  // namespace quill
