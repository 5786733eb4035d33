#pragma once

#include <set>
#include <string>

#include "base/BusListener.h"

namespace quill {

class Auth;
struct AuthenticationTypeModel;
class Config;
class User;
class WindowController;

/// Leads a player whose account isn't secure to what it lacks.
class ShowAuthOptions : public BusListener {
public:
    void postConstruct();
    void execute();

    /// Whether the current user was asked for a name since the session began.
    bool didPromptThisSession();
    void setDidPromptThisSession(bool prompted);

private:
    void onNewSession() { setDidPromptThisSession(false); }

    Inject<Auth> auth_;
    Inject<AuthenticationTypeModel> type_;
    Inject<Config> config_;
    Inject<User> user_;
    Inject<WindowController> windows_;
    std::set<std::string> prompted_;  // ids of users
};

}  // namespace quill
