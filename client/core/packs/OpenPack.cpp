/*
 * Has the server open a pack, and tells it afterwards that the player has seen the cards.
 * OpenPack::ask() sends the request and waits; the contents go to the callback, or straight to the
 * player's belongings when the viewer is gone or the answer came late. Every failed result also
 * passes through onResult(), which reloads the packs. UserPackOpened keeps its own list of
 * acknowledgements and repeats them until each is confirmed.
 */
#include "client/core/packs/OpenPack.h"

#include <algorithm>
#include <ranges>

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/core/account/User.h"
#include "client/core/achievements/AchievementProgress.h"
#include "client/core/castles/UserCastlesModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSLoader.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/sockets/SocketService.h"

namespace quill {

INJECTABLE(OpenPack)
INJECTABLE(UserPackOpened)

namespace {

bool isOpened(const wire::PackOpened& result) { return result.status == "success"; }
/// The client's packs aren't those of the server.
bool isOutOfSync(const wire::PackOpened& result) { return result.status == "invalidPack"; }

}  // namespace

void OpenPack::postConstruct() { meta_->addListener(life_, this, &OpenPack::onResult); }

void OpenPack::open(const UserPack& pack, bool isTimedFree, bool useSilverExchange,
                    const platform::Lifetime& viewer, Callback callback) {
    if (std::ranges::count(server_->lockPacks, pack.name)) {
        dialogs_->basicWithTitle(localeText("aodLock.title"), localeText("aodLock.body"));
        return callback({});
    }
    run(ask(pack, isTimedFree, useSilverExchange, viewer.watch(), std::move(callback)));
}

// The pack, the viewer and the callback are taken by value because the coroutine goes on after
// open() has returned.
Chain<> OpenPack::ask(UserPack pack, bool isTimedFree, bool useSilverExchange, Viewer viewer,
                      Callback callback) {
    const auto judge = [pack](const wire::PackOpened& result) {
        // Accepted before name and id are compared, so this verdict ends the wait whichever pack
        // it names. A success for another pack is left to others: with pack 7 asked for, an opened
        // pack 8 doesn't count.
        if (isOutOfSync(result)) return Judgement::RIGHT;
        if (!isOpened(result)) return Judgement::WRONG;
        const bool isMeant = result.packName == pack.name && result.packId == pack.id;
        return isMeant ? Judgement::RIGHT : Judgement::OTHERS;
    };
    auto question =
        metaQuestion(wire::OpenPack{useSilverExchange, pack.name, pack.id, isTimedFree}, judge);
    // The guard ties the late handler to the life of this object.
    question.late = life_.guard(
        [this](const Received& answer) { onLate(wire::read<wire::PackOpened>(answer)); });
    const auto answer = co_await meta_->ask(std::move(question));
    const auto result =
        answer ? std::optional(wire::read<wire::PackOpened>(*answer)) : std::nullopt;
    const bool isOpen = result && isOpened(*result);
    if (isOpen) celebrate(*result);
    // A living viewer gets the contents and has to call collect() itself; only for one that is
    // gone are the cards added here.
    if (!viewer.expired()) {
        callback(isOpen ? result : std::nullopt);
    } else if (isOpen) {
        collect(*result);
    }
}

void OpenPack::celebrate(const wire::PackOpened& contents) {
    for (const std::string& card : contents.cards) {
        achievements_->cardAcquired(card, content_->getLatestKnownVersion());
    }
}

void OpenPack::onLate(const wire::PackOpened& result) {
    if (!isOpened(result)) return;
    celebrate(result);
    collect(result);
    send(PACK_OPENED_LATE, result);
}

void OpenPack::collect(const wire::PackOpened& contents) {
    cards_->updateCards({contents.cards, contents.updates}, content_->getLatestKnownVersion());
    castles_->updateFromPackOpen(contents);
}

void OpenPack::onResult(const wire::PackOpened& result) {
    if (isOpened(result)) return;
    loader_->reload();
    if (isOutOfSync(result)) onOutOfSync();
}

void OpenPack::onOutOfSync() {
    send(MenuEvent::CRITICAL_FAILURE_REBOOT);
    dialogs_->basic(localeText("openPacks.outOfSync"));
}

void UserPackOpened::postConstruct() {
    sockets_->addListener(life_, this, &UserPackOpened::onConfirmed);
}

void UserPackOpened::sendToServer(const UserPack& pack) {
    constexpr double FIRST_REPEAT = 12;
    pending_.push_back({user_->userId(), pack.name, pack.id});
    tell(pending_.back());
    pause_.reset();
    // Each new pack puts the first repeat off to 12 seconds from now, for the older ones as well.
    restart(FIRST_REPEAT, &UserPackOpened::sendAgain);
}

void UserPackOpened::tell(const Acknowledgement& seen) {
    sockets_->send(ServerName::META_GAME_SERVER, wire::PackSeen{seen.packName, seen.packId});
}

void UserPackOpened::sendAgain() {
    // With nothing left to confirm, the chain of repeats ends here until the next sendToServer().
    if (pending_.empty()) return;
    restart(pause_.next(), &UserPackOpened::sendAgain);
    // Copies still waiting to be sent are dropped first, or each repeat would add to them.
    sockets_->removeBacklog(ServerName::META_GAME_SERVER, wire::PackSeen::ROUTE);
    for (const Acknowledgement& seen : pending_ | std::views::reverse) {
        // The message names no user: the server takes it for the one who is logged in.
        if (seen.userId == user_->userId()) tell(seen);
    }
}

void UserPackOpened::onConfirmed(const wire::PackSeenConfirmed& seen) {
    pause_.reset();
    // Removes every equal entry, so a pack that was noted twice is done with one confirmation.
    // Entries of another user stay until that user is back.
    std::erase_if(pending_, [&](const Acknowledgement& pending) {
        return pending.userId == user_->userId() && pending.packName == seen.packName &&
               pending.packId == seen.packId;
    });
}

}  // namespace quill
