#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/GrowingPause.h"
#include "client/controller/BusDispatcher.h"
#include "client/core/packs/UserPacksModel.h"
#include "wire/messages/Packs.h"

namespace quill {

class AchievementProgress;
class CMSLoader;
class DialogPopupController;
class SocketMetaGameRequestManager;
class SocketService;
class User;
class UserCardsModel;
class UserCastlesModel;

/// The server has opened a pack of which the player believes that it stayed closed. The cards are
/// theirs by now.
inline constexpr Event<wire::PackOpened> PACK_OPENED_LATE{"packOpenedLate"};

/// Lets the server open a pack, one at a time.
class OpenPack : public BusDispatcher {
public:
    void postConstruct();

    /// Hears once what was in it; nothing when it stays closed, of which the player was told. Whose
    /// life has ended by then gets all of it without a word.
    using Callback = std::function<void(const std::optional<wire::PackOpened>& contents)>;
    void open(const UserPack& pack, bool isTimedFree, bool useSilverExchange,
              const platform::Lifetime& viewer, Callback callback);
    /// Adds what was in a pack to what the player owns.
    void collect(const wire::PackOpened& contents);

private:
    using Viewer = std::weak_ptr<const void>;
    Chain<> ask(UserPack pack, bool isTimedFree, bool useSilverExchange, Viewer viewer,
                Callback callback);
    void celebrate(const wire::PackOpened& contents);
    void onLate(const wire::PackOpened& result);
    void onResult(const wire::PackOpened& result);
    void onOutOfSync();

    Inject<AchievementProgress> achievements_;
    Inject<CMSLoader> content_;
    Inject<DialogPopupController> dialogs_;
    Inject<ServerConfigData> server_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserPacksLoader> loader_;
    Inject<UserCardsModel> cards_;
    Inject<UserCastlesModel> castles_;
};

/// Tells the server that the player has seen what was in a pack, again and again until it has
/// heard. Until then the server shows the same cards to whoever opens the pack again.
class UserPackOpened : public BusListener {
public:
    void postConstruct();
    void sendToServer(const UserPack& pack);

private:
    struct Acknowledgement {
        std::string userId;
        std::string packName;
        std::int32_t packId;
    };

    void tell(const Acknowledgement& acknowledgement);
    void sendAgain();
    void onConfirmed(const wire::PackSeenConfirmed& seen);

    Inject<SocketService> sockets_;
    Inject<User> user_;
    std::vector<Acknowledgement> pending_;
    GrowingPause pause_{4, 60};  // until the next repeat but one
};

}  // namespace quill
