#include "base/BusListener.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Rewards.h"

namespace quill {

/// Hears from the server that the player has a new faction, with its cards and decks, and
/// celebrates it.
class FactionUnlockedReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onUnlocked(const platform::Message& message);

    Inject<CMSSwitcher> content_;
    Inject<FactionUnlockedPopupController> popups_;
    Inject<SocketService> sockets_;
    Inject<UserCardsModel> cards_;
    Inject<UserDecksLoader> decks_;
    Inject<UserFactionsModel> factions_;
};

INJECTABLE(FactionUnlockedReceiver)

void FactionUnlockedReceiver::postConstruct() {
    sockets_->addListener(wire::FactionUnlocked::ROUTE, life_, this,
                          &FactionUnlockedReceiver::onUnlocked);
}

void FactionUnlockedReceiver::onUnlocked(const platform::Message& message) {
    const Received reward(message);
    const auto unlocked = wire::read<wire::FactionUnlocked>(reward);
    // With each login the server tells of those that weren't seen yet.
    if (factions_->isUnlocked(unlocked.factionName)) return popups_->show(reward);
    factions_->unlock(unlocked.factionName);
    // Its cards may be newer than the content that is here.
    content_->loadLatestCmsAvailable([this, unlocked, reward](const std::string& version) {
        if (unlocked.cardUpdates) cards_->updateCards(*unlocked.cardUpdates, version);
        decks_->reload();
        after(0.1, [this, reward] { popups_->show(reward); });
    });
}

}  // namespace quill
