#include "server/accounts/AccountSteps.h"

#include <spdlog/spdlog.h>

#include "server/accounts/Password.h"
#include "server/accounts/PasswordCheck.h"
#include "server/api/Api.h"
#include "wire/VerifyInput.h"
#include "wire/messages/Account.h"
#include "wire/messages/Api.h"

namespace server {

AccountSteps::AccountSteps(Api& api, Accounts& accounts, PasswordCheck& passwords,
                           spdlog::logger& log)
    : accounts_(accounts), passwords_(passwords), log_(log) {
    api.add(wire::Api::CHECK_USERNAME, Access::ANYONE, this, &AccountSteps::checkUsername);
    api.add(wire::Api::CHECK_EMAIL, Access::ANYONE, this, &AccountSteps::checkEmail);
    // These come with proofs of their own, which may be good when the token no longer is.
    api.add(wire::Api::ADD_USERNAME, Access::ANYONE, this, &AccountSteps::addUsername);
    api.add(wire::Api::ADD_EMAIL, Access::ANYONE, this, &AccountSteps::addEmail);
}

void AccountSteps::checkUsername(const Call& call) {
    const std::string name = quill::VerifyName::trimmed(call->text("username"));
    call->answerResult(!quill::VerifyName::valid(name) ? "invalid"
                       : accounts_.isTaken(name)       ? "nameTaken"
                                                       : "available");
}

void AccountSteps::checkEmail(const Call& call) {
    const std::string email = quill::VerifyName::trimmed(call->text("email"));
    call->answerResult(!quill::VerifyEmail::valid(email) ? "invalid"
                       : accounts_.findByEmail(email)    ? "taken"
                                                         : "available");
}

void AccountSteps::addUsername(const Call& call) {
    const std::string name = quill::VerifyName::trimmed(call->text("username"));
    if (!quill::VerifyName::valid(name)) return call->answerResult("invalidName");
    prove(call, [=, this](const std::string& id) {
        if (!accounts_.setName(id, name)) return call->answerResult("nameTaken");
        log_.info("account {} is called \"{}\" now", id, name);
        call->answer(wire::AccountReply{.result = "success", .name = name});
    });
}

void AccountSteps::addEmail(const Call& call) {
    const std::string email = quill::VerifyName::trimmed(call->text("email"));
    if (!quill::VerifyEmail::valid(email)) return call->answerResult("invalidEmail");
    prove(call, [=, this](const std::string& id) {
        if (!accounts_.setEmail(id, email)) return call->answerResult("inUse");
        log_.info("account {} has an e-mail address now", id);
        call->answer(wire::AccountReply{.result = "success", .email = email});
    });
}

void AccountSteps::prove(const Call& call, std::function<void(const std::string&)> next) {
    const std::string id = call->text("userId").empty() ? call->account() : call->text("userId");
    if (!id.empty() && id == call->account()) return next(id);
    const auto refuse = [call] {
        // A new login can't help a client that has just proved who it is: it is somebody else.
        if (call->account().empty()) return call->deny();
        call->answerResult("notAllowed");
    };
    const auto account = accounts_.find(id);
    if (!account) return refuse();
    const auto matches = [account, password = call->text("password"),
                          devicePassword = call->text("devicePassword")] {
        return matchesPassword(devicePassword, account->devicePassword) ||
               matchesTyped(password, account->password);
    };
    passwords_.attempt(call, id, matches, [=](bool isOwner) { isOwner ? next(id) : refuse(); });
}

}  // namespace server
