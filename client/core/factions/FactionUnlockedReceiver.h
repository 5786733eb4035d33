#pragma once

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class CMSSwitcher;
class FactionUnlockedPopupController;
class SocketService;
class UserCardsModel;
class UserDecksLoader;
class UserFactionsModel;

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

}  // namespace quill
