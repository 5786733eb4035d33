/*
 * Draws a friend's row and keeps it up to date. build() lays out the parts that stay, ties the
 * clicks to the caller's acts and ends with update(), which can later be called alone for the same
 * row. What may change about a friend is therefore written in update(), through the pointers that
 * the sprite holds.
 */
#include "client/views/friends/DrawFriend.h"

#include "base/Injector.h"
#include "client/controller/StateController.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/popups/DrawNotificationIcon.h"
#include "client/views/ranks/DrawRankBadge.h"

namespace quill {

INJECTABLE(FriendSprite)
INJECTABLE(DrawFriend)

namespace {

// Seen from the left end of the row.
constexpr platform::Point NAME{192, 37};
constexpr double NAME_WIDTH = 240;
constexpr double NAME_SIZE = 30;
constexpr platform::Point RANK{25, 31};
constexpr platform::Point ONLINE{341, 29};
constexpr platform::Point UNREAD{359, -13};
constexpr double FIGHT = 394;
constexpr platform::Point REMOVE{527, 17};

}  // namespace

std::shared_ptr<FriendSprite> DrawFriend::build(const FriendPtr& who, const std::string& version,
                                                const Acts& acts) {
    const auto row = injector_->instantiate<FriendSprite>();
    // Kept in the row because update() gets no version but needs one for the badge.
    row->version = version;
    // Each click handler holds its own copy of the shared pointer and of the act, so both outlast
    // this call and the friend lives as long as the handler.
    const auto doing = [&who](const Act& act) { return [who, act] { act(*who); }; };
    row->addImageButton("newGameGeneralButtonOff_live", 0, 0, doing(acts.open),
                        ClickSounds::NAVIGATE);
    // Decided once, when the row is built; update() neither adds nor removes these buttons.
    if (!states_->inGame()) {
        row->addButton("sendMessageButton", texts_->getText("friend.fight"), FIGHT, 0,
                       {.size = 22, .sound = ClickSounds::NAVIGATE}, doing(acts.fight));
        row->addImageButton("friendDeleteButton", REMOVE.x, REMOVE.y, doing(acts.remove),
                            ClickSounds::NAVIGATE);
    }
    // An empty group that holds the badge's place, so update() can swap what is in it without
    // moving it among the other parts.
    row->badge = row->addGroup(RANK.x, RANK.y);
    // Badge, name and online mark take no touches, since they lie over the button that opens the
    // chat and would otherwise be in its way.
    row->badge->setTouchable(false);
    row->nameText = row->addLabel({}, NAME.x, NAME.y, {.size = NAME_SIZE, .widest = NAME_WIDTH});
    row->nameText->setTouchable(false);
    row->onlineMark = row->addImage("newGameFriendAvailable_live", ONLINE.x, ONLINE.y);
    row->onlineMark->setTouchable(false);
    row->chatNotification = row->add(counts_->build(), UNREAD.x, UNREAD.y);
    // Must come last, as it writes to parts created above.
    update(*row, *who);
    return row;
}

void DrawFriend::update(FriendSprite& row, const Friend& who) {
    row.nameText->setText(who.name);
    row.onlineMark->setVisible(who.online);
    // Removed each time, so a friend whose rank is now 0, or any friend while isDeckRanks is set,
    // is left with an empty badge.
    row.badge->removeChildren(true);
    if (!serverConfig_->isDeckRanks && who.rank > 0) {
        row.badge->add(ranks_->create(who.rank, who.points, row.version, true));
    }
    row.chatNotification->setAmount(who.unreadMessages);
}

}  // namespace quill
