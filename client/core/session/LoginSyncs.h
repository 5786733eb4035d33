#pragma once

#include "client/core/session/SessionStep.h"

namespace quill {

class AccessDeniedResendBacklog;
class ClientId;

/// Lets the server send the rewards that wait for the player.
class LoginSyncHttp : public SessionStep {
protected:
    void begin() override;

private:
    Inject<AccessDeniedResendBacklog> backlog_;
};

/// Tells the server that the player has begun to play.
class LoginSyncSocket : public SessionStep {
protected:
    void begin() override;
};

/// Tells the server on which installation the account plays now.
class SendClientId : public SessionStep {
protected:
    void begin() override;

private:
    Inject<ClientId> clientId_;
};

/// Asks the server whether the account still plays on this installation. If it doesn't, the session
/// begins anew.
class VerifyClientId : public SessionStep {
public:
    void execute();

protected:
    void begin() override;
    bool take(const json::value& answer) override;

private:
    Inject<ClientId> clientId_;
};

}  // namespace quill
