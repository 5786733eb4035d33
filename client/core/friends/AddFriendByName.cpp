#include "client/core/friends/AddFriendByName.h"

#include <algorithm>

#include "client/controller/AnswerWait.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/View.h"
#include "client/core/account/ManageAccount.h"
#include "client/core/account/User.h"
#include "client/core/friends/FriendsEvent.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "wire/messages/Friends.h"

namespace quill {

INJECTABLE(AddFriendByName)

namespace {

constexpr const char* ALREADY = "friends.alreadyFriends";
constexpr const char* SELF = "friends.noSelf";
constexpr const char* FRIENDS_NOW = "friends.handle.isFriend";

const char* explain(std::string_view error) {
    return error.empty()              ? "friends.requestSent"
           : error == "not_found"     ? "friends.notFound"
           : error == "self"          ? SELF
           : error == "alreadyFriend" ? ALREADY
                                      : "friends.error";
}

}  // namespace

bool AddFriendByName::isFriend(const std::string& name) const {
    const auto friends = friends_->all();
    return std::ranges::any_of(friends, [&](const FriendPtr& each) { return each->name == name; });
}

std::string AddFriendByName::reasonAgainst(const std::string& name) const {
    return isFriend(name) ? ALREADY : name == user_->userName() ? SELF : "";
}

void AddFriendByName::execute(const std::string& name, Callback callback) {
    // Whoever didn't wait for the answer does so now.
    if (asked_.contains(name)) return wait_->begin();
    if (const std::string reason = reasonAgainst(name); !reason.empty()) {
        dialogs_->basic(localeText(reason, {name}));
        return;
    }
    // Nobody could tell who asks.
    if (user_->userName().empty()) {
        return askForOwnName([this, name, callback] { execute(name, callback); });
    }
    asked_.insert(name);
    wait_->begin();
    run(ask(name, std::move(callback)), [this, name] {
        asked_.erase(name);
        wait_->end();
    });
}

void AddFriendByName::askForOwnName(std::function<void()> then) {
    // The steps that follow are screens, and would end the match.
    if (states_->inGame()) {
        dialogs_->basic(localeText("dialog.notAllowedInGame"));
        return;
    }
    account_->askForName(std::move(then));
}

Chain<> AddFriendByName::ask(std::string name, Callback callback) {
    const auto answer = co_await meta_->ask(wire::SendFriendRequest{name});
    const bool isSent = answer && answer->error.empty();
    if (answer) {
        const std::string& found = answer->name.empty() ? name : answer->name;
        // Somebody who has asked the player is one at once.
        const bool isMutual = isSent && isFriend(found);
        const auto alert =
            dialogs_->basic(localeText(isMutual ? FRIENDS_NOW : explain(answer->error), {found}));
        // Whoever asks the player in the same moment is one before this is read.
        const auto correct = [this, found] {
            if (isFriend(found)) dialogs_->basic(localeText(FRIENDS_NOW, {found}));
        };
        if (isSent && !isMutual) fastBus_->listen(FriendsEvent::UPDATED, alert->life(), correct);
    }
    if (callback) callback(isSent);
}

}  // namespace quill
