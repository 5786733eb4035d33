/*
 * Sends a friend request by name and reports the outcome in a dialog. Requests still open,
 * existing friends and the player's own name are ruled out first. A player without a name is led
 * to choose one, after which the request starts over. A success message may be followed by a
 * second dialog if the friend list changes while it is open.
 */
#include "client/core/friends/AddFriendByName.h"

#include <algorithm>

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/View.h"
#include "client/core/account/ManageAccount.h"
#include "client/core/account/User.h"
#include "client/core/friends/AskAndWait.h"
#include "client/core/friends/FriendsEvent.h"
#include "client/core/friends/UserFriendsModel.h"
#include "wire/messages/Friends.h"

namespace quill {

INJECTABLE(AddFriendByName)

namespace {

constexpr const char* ALREADY = "friends.alreadyFriends";
constexpr const char* SELF = "friends.noSelf";
constexpr const char* FRIENDS_NOW = "friends.handle.isFriend";

const char* explain(std::string_view error) {
    // An empty error means that the request went through; a code not listed here gets the general
    // text.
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
    // A repeat while the first request is still open is dropped without a dialog, and its callback
    // isn't called.
    if (asked_.contains(name)) return;
    if (const std::string reason = reasonAgainst(name); !reason.empty()) {
        dialogs_->basic(localeText(reason, {name}));
        return;
    }
    // Nobody could tell who asks.
    if (user_->userName().empty()) {
        // Starting over repeats the checks with the new name: who asks for "Rook" and then takes
        // that name themselves gets the SELF text.
        return askForOwnName([this, name, callback] { execute(name, callback); });
    }
    asked_.insert(name);
    const auto onAnswer = [this, name, callback](const auto& answer) {
        // Happens with or without an answer, so that a failed request can be made again.
        asked_.erase(name);
        // isFriend compares names exactly, so the name in the answer is preferred to the typed
        // one.
        if (answer) tell(answer->name.empty() ? name : answer->name, answer->error);
        if (callback) callback(answer && answer->error.empty());
    };
    asking_->execute(wire::SendFriendRequest{name}, onAnswer);
}

void AddFriendByName::askForOwnName(std::function<void()> then) {
    // The steps that follow are screens, and would end the match.
    if (states_->inGame()) {
        dialogs_->basic(localeText("dialog.notAllowedInGame"));
        return;
    }
    account_->askForName(std::move(then));
}

void AddFriendByName::tell(const std::string& name, std::string_view error) {
    const bool isSent = error.empty();
    // Somebody who has asked the player is one at once.
    const bool isMutual = isSent && isFriend(name);
    const auto alert = dialogs_->basic(localeText(isMutual ? FRIENDS_NOW : explain(error), {name}));
    // Whoever asks the player in the same moment is one before this is read.
    const auto correct = [this, name] {
        if (isFriend(name)) dialogs_->basic(localeText(FRIENDS_NOW, {name}));
    };
    // Bound to the life of the alert, so that the correction belongs to the dialog it corrects.
    if (isSent && !isMutual) fastBus_->listen(FriendsEvent::UPDATED, alert->life(), correct);
}

}  // namespace quill
