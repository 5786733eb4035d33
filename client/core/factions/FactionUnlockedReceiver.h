#pragma once

#include <string>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class CMSSwitcher;
class PopupSequenceController;
class SocketService;
class UserCardsModel;
class UserDecksLoader;
class UserFactionsModel;
class WindowController;

/// Hears from the server that the player has a new faction, with its cards and decks, and
/// celebrates it.
class FactionUnlockedReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onUnlocked(const platform::Message& message);
    void celebrate(const std::string& faction);

    Inject<CMSSwitcher> content_;
    Inject<PopupSequenceController> sequence_;
    Inject<SocketService> sockets_;
    Inject<UserCardsModel> cards_;
    Inject<UserDecksLoader> decks_;
    Inject<UserFactionsModel> factions_;
    Inject<WindowController> windows_;
};

}  // namespace quill
