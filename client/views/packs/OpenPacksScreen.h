#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/MultiLoadCallback.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/views/screens/MenuScreen.h"

namespace platform {
struct TouchEvent;
}  // namespace platform

namespace quill {

class DrawPack;
class NewCardsSplash;
class Figure;
class NuxModel;
class OpenPack;
class PackCarrier;
class PackShelf;
class PackTile;
class RequestNotificationsOnStartup;
class StoreDataLoader;
class UnlockPack;

/// The player's packs on a shelf beside a desk at night, where they are opened one by one.
class OpenPacksScreen : public MenuScreen {
public:
    OpenPacksScreen();
    void dispose() override;

protected:
    void init() override;
    void onContent() override;
    void compose() override;
    void loaded() override;
    void goBack() override;

private:
    using Packs = std::shared_ptr<UserPackGroup>;
    /// The pack that is being opened.
    struct Opening {
        Packs group;
        UserPack pack;
        std::shared_ptr<PackTile> parcel;               // on its way to the book
        std::optional<wire::PackOpened> contents = {};  // until they are the player's
        std::shared_ptr<Figure> wheel = {};             // while the server is silent
        bool isArriving = false;
        bool isRevealed = false;
    };

    void onStoreReady();
    void onLoadFailed();
    /// The packs on the shelf, and the way back.
    void setEnabled(bool enabled);

    void select(const Packs& group);
    void open(const Packs& group, bool useSilverExchange);
    std::shared_ptr<PackTile> addParcel(const Packs& group);
    void takeFromShelf(const Packs& group, const UserPack& pack);
    /// To the book, where it lies for a moment.
    void fly(double seconds, double lying);
    /// The player can't wait.
    void hurry();
    void onArrival();
    void waitForServer();
    void endWait();
    void onAnswer(const std::optional<wire::PackOpened>& contents);
    void reveal();
    void finish();
    void putBack();
    /// The shelf is as it was before.
    void endOpening();
    void leaveOpening();
    void onTouch(const platform::TouchEvent& event);

    Inject<DrawPack> tiles_;
    Inject<NuxModel> lessons_;
    Inject<OpenPack> opener_;
    Inject<RequestNotificationsOnStartup> notifications_;
    Inject<StoreDataLoader> store_;
    Inject<UnlockPack> unlocking_;
    Inject<UserPacksLoader> loader_;
    Inject<UserPacksModel> packs_;

    std::shared_ptr<PackShelf> shelf_;
    std::shared_ptr<Group> flight_;  // below the ink
    std::shared_ptr<PackCarrier> carrier_;
    std::shared_ptr<NewCardsSplash> splash_;
    std::optional<Opening> opening_;
    MultiLoadCallback ready_;  // the parcel has arrived, and so have the cards
};

}  // namespace quill
