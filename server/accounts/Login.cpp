#include "server/accounts/Login.h"

#include <spdlog/spdlog.h>

#include "server/accounts/PasswordCheck.h"
#include "server/api/Api.h"
#include "server/api/Tokens.h"
#include "server/machine/Guests.h"
#include "wire/VerifyInput.h"
#include "wire/messages/Account.h"
#include "wire/messages/Api.h"

namespace server {

namespace {

// The client shows one dialog for all of these; the log tells them apart.
constexpr std::string_view INVALID = "invalidUserData";
constexpr std::string_view NAME_TAKEN = "nameTaken";
// The client then forgets the account and begins anew.
constexpr std::string_view UNKNOWN_ACCOUNT = "invalidUserData-corrupt";
constexpr std::string_view HAS_PASSWORD = "invalidUserData-alreadyHasPw";

}  // namespace

Login::Login(Api& api, Accounts& accounts, Tokens& tokens, Guests& guests, PasswordCheck& passwords,
             PasswordCost cost, spdlog::logger& log)
    : accounts_(accounts),
      tokens_(tokens),
      guests_(guests),
      passwords_(passwords),
      cost_(cost),
      log_(log) {
    api.add(wire::Api::LOGIN, Access::ANYONE, this, &Login::submit);
}

void Login::submit(const Call& call) {
    constexpr struct {
        std::string_view name;
        void (Login::*method)(const Call&);
    } METHODS[] = {
        {"automatic", &Login::byDevice},
        {"password", &Login::byPassword},
        {"new", &Login::createAccount},
        {"update_password", &Login::addPassword},
    };
    for (const auto& [name, method] : METHODS) {
        if (name == call->text("method")) return (this->*method)(call);
    }
    refuse(call, INVALID);
}

void Login::byDevice(const Call& call) {
    const auto login = call->read<wire::DeviceLogin>();
    const std::string& password = login.devicePassword;
    if (password.empty()) return refuse(call, INVALID);
    // An id from before this server's memory must not lock the player out.
    const auto account = accounts_.find(login.userId);
    if (!account) return createDeviceAccount(call, password);
    // Nobody guesses these, so they don't wait for those who guess others.
    call->afterwards(
        passwords_.workers, [=] { return matchesPassword(password, account->devicePassword); },
        [=, this](bool matches) {
            if (!matches) return refuse(call, INVALID);
            welcome(call, *account, false);
        });
}

void Login::hashForNewcomer(const Call& call, const std::string& password,
                            std::function<void(const std::string&)> next) {
    if (!guests_.welcome(call->address())) {
        log_.warn("somebody at {} can't have an account yet: --people lets more come at once",
                  call->address());
        return call->refuse(503, "crowded");
    }
    call->afterwards(
        passwords_.workers, [=, cost = cost_] { return hashPassword(password, cost); }, next);
}

void Login::createDeviceAccount(const Call& call, const std::string& devicePassword) {
    hashForNewcomer(call, devicePassword, [this, call](const std::string& hash) {
        welcome(call, accounts_.add({.devicePassword = hash}).value(), true);
    });
}

void Login::byPassword(const Call& call) {
    const auto login = call->read<wire::PasswordLogin>();
    const std::string& name = login.username;
    auto account = name.empty() ? accounts_.find(login.userId) : accounts_.findByName(name);
    if (!account && !name.empty()) account = accounts_.findByEmail(name);
    if (!account) return refuse(call, INVALID);
    check(call, *account, login.pass, INVALID);
}

void Login::check(const Call& call, const Account& account, const std::string& password,
                  std::string_view refusal) {
    passwords_.attempt(
        call, account.id, [=] { return matchesTyped(password, account.password); },
        [=, this](bool matches) {
            if (!matches) return refuse(call, refusal);
            welcome(call, account, false);
        });
}

void Login::createAccount(const Call& call) {
    const auto wish = call->read<wire::NewAccount>();
    const std::string name = quill::VerifyName::trimmed(wish.username);
    const std::string email = quill::VerifyName::trimmed(wish.email);
    const std::string& password = wish.pass;
    if (!quill::VerifyName::valid(name) || !quill::VerifyPassword::longEnough(password) ||
        (!email.empty() && !quill::VerifyEmail::valid(email))) {
        return refuse(call, INVALID);
    }
    if (const auto namesake = accounts_.findByName(name)) {
        // The answer to the first attempt may have been lost on the way.
        const auto owner = accounts_.findByEmail(email);
        const bool isRepeat =
            email.empty() ? namesake->email.empty() : owner && owner->id == namesake->id;
        if (!isRepeat) return refuse(call, NAME_TAKEN);
        return check(call, *namesake, password, NAME_TAKEN);
    }
    if (accounts_.isTaken(name)) return refuse(call, NAME_TAKEN);
    if (accounts_.findByEmail(email)) return refuse(call, "emailTaken");
    hashForNewcomer(call, password, [=, this](const std::string& hash) {
        const auto account = accounts_.add({.name = name, .email = email, .password = hash});
        if (account) return welcome(call, *account, true);
        // Somebody was faster, perhaps the same player.
        createAccount(call);
    });
}

void Login::addPassword(const Call& call) {
    const auto wish = call->read<wire::NewPassword>();
    const std::string id = wish.userId.empty() ? call->account() : wish.userId;
    const auto account = accounts_.find(id);
    if (!account) return refuse(call, UNKNOWN_ACCOUNT);
    const std::string& password = wish.pass;
    if (!quill::VerifyPassword::longEnough(password)) return refuse(call, INVALID);

    struct Findings {
        bool isOwner;
        bool isSamePassword;
        std::string hash;
        explicit operator bool() const { return isOwner; }
    };
    const auto work = [=, cost = cost_, devicePassword = wish.devicePassword] {
        Findings found{};
        found.isSamePassword = matchesTyped(password, account->password);
        found.isOwner = found.isSamePassword || call->account() == id ||
                        matchesPassword(devicePassword, account->devicePassword);
        if (found.isOwner && account->password.empty()) found.hash = hashPassword(password, cost);
        return found;
    };
    passwords_.attempt(call, id, work, [=, this](const Findings& found) {
        if (!found.isOwner) return refuse(call, INVALID);
        if (found.isSamePassword) return welcome(call, *account, false);
        if (found.hash.empty()) return refuse(call, HAS_PASSWORD);
        // When another request was faster, its password counts.
        if (!accounts_.setPassword(id, found.hash)) return addPassword(call);
        log_.info("account {} has a password now", id);
        // Whoever has got hold of one is out.
        tokens_.endAll(id);
        welcome(call, *accounts_.find(id), false);
    });
}

void Login::welcome(const Call& call, const Account& account, bool isNew) {
    const std::string token = tokens_.make(account.id);
    log_.info("account {} {}", account.id, isNew ? "is new" : "logs in");
    call->answer(wire::AccountReply{.result = "success",
                                    .id = account.id,
                                    .token = token,
                                    .name = account.name,
                                    .dateCreated = double(account.created),
                                    .email = account.email,
                                    .hasAuthServerPassword = !account.password.empty(),
                                    .newUser = isNew});
}

void Login::refuse(const Call& call, std::string_view reason) {
    log_.info("a login is refused: {}", reason);
    call->answerResult(reason);
}

}  // namespace server
