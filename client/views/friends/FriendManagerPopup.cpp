/*
 * Shows the player's friends in a sorted list and lets them be written to, fought, removed or
 * added by name. Loading the friends is a step that the popup waits for; their ranks come later
 * and are filled in when they arrive. Whatever changes, be it friends, messages or ranks, ends in
 * refresh(), which gathers the data from the models, sorts it and hands it to the list. The rows
 * themselves are drawn by DrawFriend, whose acts lead back to this class.
 */
#include <algorithm>
#include <tuple>

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/chat/ChatLine.h"
#include "client/core/chat/UserChatModel.h"
#include "client/core/friends/AddFriendByName.h"
#include "client/core/friends/Friend.h"
#include "client/core/friends/FriendDataLoader.h"
#include "client/core/friends/FriendRequestsDisplay.h"
#include "client/core/friends/FriendsEvent.h"
#include "client/core/friends/FriendsOnlineStatusModel.h"
#include "client/core/friends/RemoveFriend.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/matchmaking/RequestFriendMatch.h"
#include "client/core/ranks/OtherUserRankModel.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/TextField.h"
#include "client/ui/list/List.h"
#include "client/views/friends/DrawFriend.h"
#include "client/views/popups/SpecialPopupView.h"
#include "client/views/screens/MaudsBox.h"
#include "wire/VerifyInput.h"

namespace quill {

// A declaration is enough, since the type is merely named when the window is asked for.
class MessagesPopup;

/// The player's friends, to write to or to fight, and a place to ask somebody to become one.
class FriendManagerPopup : public SpecialPopupView {
protected:
    void init() override;
    void onContent() override;
    void compose() override;
    void loaded() override;

private:
    void onFriends(bool areThere);
    void loadRanks();
    void addSearch(Group& page);
    void addFriends(Group& page);
    void refresh();
    void askFor(const std::string& typed);
    void openChat(const Friend& who);
    void askToRemove(const Friend& who);

    Inject<AddFriendByName> adding_;
    Inject<DrawFriend> rows_;
    Inject<FriendDataLoader> loader_;
    Inject<FriendRequestsDisplay> requests_;
    Inject<FriendsOnlineStatusModel> online_;
    Inject<OtherUserRankModel> ranks_;
    Inject<PlatformConstants> platform_;
    Inject<RemoveFriend> removing_;
    Inject<RequestFriendMatch> fight_;
    Inject<UserChatModel> chats_;
    Inject<UserChatSync> chatSync_;
    Inject<UserFriendsModel> friends_;
    Inject<WindowController> windows_;
    // Has no view until compose() has run, which refresh() checks.
    List<FriendPtr> list_;
    std::shared_ptr<Group> alone_;  // what is said to who has none
    std::shared_ptr<TextField> search_;
};

INJECTABLE(FriendManagerPopup)

namespace {

constexpr const char* FRIENDS = "friends";
constexpr std::uint32_t CREAM = 0xF3DFB2;

}  // namespace

void FriendManagerPopup::init() {
    preloadBackground("background/qm_friend_manager_popup.png");
    requireCms();
    // Stays open until onFriends() completes it.
    addLoadStep(FRIENDS);
    // Nothing here waits for the chats: when MESSAGES_UPDATED comes, refresh() reads the counts
    // again.
    chatSync_->execute();
}

void FriendManagerPopup::onContent() {
    loader_->load(life().guard([this](bool areThere) { onFriends(areThere); }));
}

void FriendManagerPopup::onFriends(bool areThere) {
    // Without friends data the popup is given up, and the load step is left open.
    if (!areThere) return abandon();
    completeLoadStep(FRIENDS);
    online_->updateAll(friends_->ids());
    // Comes after the step is complete, so slow ranks don't hold up the popup.
    loadRanks();
}

void FriendManagerPopup::loadRanks() {
    // The answer's flag is ignored: refresh() reads whatever ranks the model holds, even after a
    // failure.
    ranks_->load(friends_->ids(), life().guard([this](bool) { refresh(); }));
}

void FriendManagerPopup::compose() {
    composeWithoutBlur();
    const auto page = addPage();
    page->addLabel(localeText("friends.title"), 345, 62, {.size = 32});
    addSearch(*page);
    addFriends(*page);
    // A change of friends shows at once with the ranks known so far; loadRanks() below then
    // fetches the ranks and refreshes a second time.
    listen(FriendsEvent::UPDATED, &FriendManagerPopup::refresh);
    listen(FriendsEvent::UPDATED, &FriendManagerPopup::loadRanks);  // of who is new
    listen(MESSAGES_UPDATED, &FriendManagerPopup::refresh);
    // The first filling, for the friends were loaded before there was a list to show them.
    refresh();
}

void FriendManagerPopup::loaded() { requests_->askAgain(); }

void FriendManagerPopup::addSearch(Group& page) {
    const auto box = page.addBox("friendManagerTextBox", 246, 84, 372, 64, 20);
    page.addText(localeText(platform_->isPC() ? "friend.search.pc" : "friend.search"), 36, 104,
                 {.size = 20, .color = CREAM, .align = platform::TextAlign::RIGHT, .width = 200});
    search_ = page.addTextField(262, 94, 340, 44, 32);
    search_->answerFor(*box);
    search_->onEnter([this](const std::string& typed) { askFor(typed); });
    search_->keepFocus();
}

void FriendManagerPopup::addFriends(Group& page) {
    // The list's draw function keeps a copy of these acts, so they capture the popup and not this
    // local. The version is asked for at the click.
    const DrawFriend::Acts acts = {
        .open = [this](const Friend& who) { openChat(who); },
        .fight = [this](const Friend& who) { fight_->execute(who.id, cmsVersion()); },
        .remove = [this](const Friend& who) { askToRemove(who); }};
    // Rows are told apart by the friend's id, not by place, since refresh() may change the order.
    list_ = page.addList<FriendPtr>(
        20, 158, 650, 412, {.gapY = 15, .scrollY = true, .offsetX = 42, .offsetY = 16},
        {.key = [](const FriendPtr& who) { return who->id; },
         .draw = [this,
                  acts](const FriendPtr& who) { return rows_->build(who, cmsVersion(), acts); },
         .update =
             [this](platform::DisplayObject& row, const FriendPtr& who) {
                 // The cast holds because draw makes each row with DrawFriend::build(), which
                 // returns a FriendSprite.
                 rows_->update(static_cast<FriendSprite&>(row), *who);
             }});
    // Centred on x 345, the middle of the list: 20 + 650 / 2.
    alone_ = page.addPart<MaudsBox>(345 - MaudsBox::SIZE.x / 2, 250, localeText("friends.none"));
    page.addArrows(list_.view(), {.back = {566, 38}, .on = {610, 32}, .step = 2, .rowHeight = 92});
}

void FriendManagerPopup::refresh() {
    // The ranks may arrive before compose() has made the list. Nothing is lost then, as compose()
    // calls this itself.
    if (!list_.view()) return;
    // The container is a copy, so sorting leaves the model's order alone. The friends in it are
    // shared, however, so the three values below are written to the very objects that the rows
    // use.
    auto friends = friends_->all();
    for (const FriendPtr& who : friends) {
        who->rank = ranks_->getLoadedRank(who->id);
        who->points = ranks_->getLoadedScore(who->id);
        who->unreadMessages = chats_->getUnreadMessageCountForFriend(who->id);
    }
    // Highest first: unread messages, then being online, then points. An offline friend with 10
    // points and a message stands above one online with 900 points and none. Messages count as yes
    // or no, so 1 weighs as much as 5, and equals keep the model's order.
    std::ranges::stable_sort(friends, std::ranges::greater(), [](const FriendPtr& who) {
        return std::tuple(who->unreadMessages > 0, who->online, who->points);
    });
    // Must come before the next line, which moves the friends away.
    alone_->setVisible(friends.empty());
    list_.setRows(std::move(friends));
}

void FriendManagerPopup::askFor(const std::string& typed) {
    // Trimmed before the check, so that blanks alone count as no name.
    const std::string name = VerifyName::trimmed(typed);
    sound_->playSound(ClickSounds::CONFIRM);
    if (name.empty()) {
        dialogs_->basic(localeText("friends.noName"));
        return;
    }
    adding_->execute(name, life().guard([this](bool isSent) {
        // If the request wasn't sent, the typed name stays and can be corrected.
        if (isSent) search_->input().setText({});
    }));
}

void FriendManagerPopup::openChat(const Friend& who) {
    windows_->showWindow<MessagesPopup>(DataMap::with("id", who.id, "name", who.name));
}

void FriendManagerPopup::askToRemove(const Friend& who) {
    const auto question = dialogs_->confirm(localeText("friends.dialog.remove.body", {who.name}),
                                            localeText("friends.dialog.remove.cancel"),
                                            localeText("friends.dialog.remove.confirm"),
                                            DialogPopupController::loss());
    // The id is copied because the answer comes after this call has returned, when the reference
    // to the friend may no longer hold. Nothing is removed unless the player confirms.
    question->events().listen(WindowResult::CONFIRMED, life(),
                              [this, id = who.id] { removing_->execute(id); });
}

}  // namespace quill
