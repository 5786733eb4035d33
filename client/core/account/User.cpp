/*
 * Answers questions about the account from what Auth has stored, and writes there what a login
 * reply brings. setup() stores the reply first and then sends the events, so listeners already see
 * the new account; onClear() empties the stored fields on logout. The flag for the tutorial's
 * background account is the one value held here.
 */
#include "client/core/account/User.h"

#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Account.h"

namespace quill {

INJECTABLE(User)

void User::postConstruct() { listen(UserEvent::CLEAR, &User::onClear); }

std::string User::userId() { return auth_->getId(); }
bool User::hasId() { return !userId().empty(); }
std::string User::userName() { return auth_->getName(); }
void User::setName(const std::string& name) { auth_->saveName(name); }
void User::deleteDeviceAccount() { auth_->deleteDeviceAccount(); }

bool User::isSecure() {
    // Without a name no other credential counts. With one, any single linked id or password is
    // enough.
    if (userName().empty()) return false;
    return !auth_->getFbId().empty() || !auth_->getGoogleId().empty() ||
           !auth_->getSteamId().empty() || !auth_->getPassword().empty() || auth_->getHasAuthPw();
}

bool User::isDeviceAccount() { return auth_->getDeviceAccountId() == userId(); }

double User::getTimeCreated() { return auth_->getDateCreated(); }
double User::getAccountAgeSeconds() {
    return static_cast<double>(clock_->wallTime()) / 1000 - getTimeCreated();
}

bool User::setup(const wire::AccountReply& account) {
    // Read before keep() overwrites the id. A login to the same account sends no CHANGED, and the
    // first account on a client sends no RESET_BACKLOG, since nothing came before it.
    const std::string previous = userId();
    const bool kept = keep(account);
    send(UserEvent::CLEAR_REQUEST_CACHE);
    if (previous != account.id) {
        send(UserEvent::CLEAR_PREVIOUS_AUTH_DATA);
        send(UserEvent::CHANGED);
        if (!previous.empty()) send(UserEvent::RESET_BACKLOG);
    }
    if (!account.id.empty()) send(UserEvent::READY);
    return kept;
}

bool User::keep(const wire::AccountReply& account) {
    bool kept = true;
    // First of all: whoever loses this id, and nothing else, has lost the account.
    if (account.name.empty() && account.newUser) {
        // Failure shows in two ways: a false result here becomes SAVE_ERROR for the login, while a
        // write that fails later sends NOT_KEPT, which RequestLoginToken answers with a dialog.
        kept = auth_->setDeviceAccountId(account.id, life_.guard([this](bool written) {
            if (!written) send(UserEvent::NOT_KEPT);
        }));
        auth_->saveLoginMethod(Auth::AUTOMATIC);
    }
    auth_->saveId(account.id);
    auth_->saveToken(account.token);
    auth_->saveName(account.name);
    auth_->saveDateCreated(account.dateCreated);
    auth_->saveFbId(account.fbId);
    auth_->saveGoogleId(account.googleId);
    auth_->saveEmail(account.email);
    auth_->saveSteamId(account.steamId);
    auth_->saveHasAuthPw(account.hasAuthServerPassword);
    auth_->saveAttributionCode(account.attributionCode);
    nuxBackgroundAccount_ = account.nuxBackgroundAccount;
    return kept;
}

void User::onClear() {
    const std::string previous = userId();
    send(UserEvent::CLEAR_REQUEST_CACHE);
    send(UserEvent::CLEAR_PREVIOUS_AUTH_DATA);
    auth_->saveId({});
    auth_->saveName({});
    auth_->savePassword({});
    auth_->saveFbId({});
    auth_->saveGoogleId({});
    auth_->saveSteamId({});
    auth_->saveHasAuthPw(false);
    auth_->saveEmail({});
    auth_->saveLoginMethod({});
    // Clearing when there was no account changes no id and sends nothing here.
    if (previous != userId()) send(UserEvent::CHANGED);
}

}  // namespace quill
