#include "client/core/account/User.h"

#include "base/ServerLoaded.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(User)

void User::postConstruct() { listen(UserEvent::CLEAR, &User::onClear); }

std::string User::userId() { return auth_->getId(); }
bool User::hasId() { return !userId().empty(); }
std::string User::userName() { return auth_->getName(); }
void User::setName(const std::string& name) { auth_->saveName(name); }
void User::deleteDeviceAccount() { auth_->deleteDeviceAccount(); }

bool User::isSecure() {
    if (userName().empty()) return false;
    return !auth_->getFbId().empty() || !auth_->getGoogleId().empty() ||
           !auth_->getSteamId().empty() || !auth_->getPassword().empty() || auth_->getHasAuthPw();
}

double User::getTimeCreated() { return auth_->getDateCreated(); }
double User::getAccountAgeSeconds() {
    return static_cast<double>(clock_->wallTime()) / 1000 - getTimeCreated();
}

bool User::setup(const json::object& reply) {
    const std::string id = toPlainText(platform::member(reply, "id"));
    const std::string previous = userId();
    const bool kept = keep(reply);
    send(UserEvent::CLEAR_REQUEST_CACHE);
    if (previous != id) {
        send(UserEvent::CLEAR_PREVIOUS_AUTH_DATA);
        send(UserEvent::CHANGED);
        if (!previous.empty()) send(UserEvent::RESET_BACKLOG);
    }
    if (!id.empty()) send(UserEvent::READY);
    return kept;
}

bool User::keep(const json::object& reply) {
    const auto text = [&](const char* name) { return toPlainText(platform::member(reply, name)); };
    const auto flag = [&](const char* name) { return isSomething(platform::member(reply, name)); };
    bool kept = true;
    // First of all: whoever loses this id, and nothing else, has lost the account.
    if (text("name").empty() && flag("newUser")) {
        kept = auth_->setDeviceAccountId(text("id"), life_.guard([this](bool written) {
            if (!written) send(UserEvent::NOT_KEPT);
        }));
        auth_->saveLoginMethod(Auth::AUTOMATIC);
    }
    auth_->saveId(text("id"));
    auth_->saveToken(text("token"));
    auth_->saveName(text("name"));
    auth_->saveDateCreated(toReal(platform::member(reply, "dateCreated")));
    auth_->saveFbId(text("fbId"));
    auth_->saveGoogleId(text("googleId"));
    auth_->saveEmail(text("email"));
    auth_->saveSteamId(text("steamId"));
    auth_->saveHasAuthPw(flag("hasAuthServerPassword"));
    auth_->saveAttributionCode(text("attributionCode"));
    nuxBackgroundAccount_ = flag("nuxBackgroundAccount");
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
    if (previous != userId()) send(UserEvent::CHANGED);
}

}  // namespace quill
