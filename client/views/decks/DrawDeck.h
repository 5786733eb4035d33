#pragma once

#include <memory>
#include <string>

#include "base/Inject.h"
#include "client/ui/list/List.h"

namespace quill {

class DeckDisplay;
class DrawRankBadge;
class GameMode;
class Injector;
class LocalizedCMSText;
class NewMatchDeckList;
class ServerConfigData;
class UnlocksStrategy;
class UserDeck;
class UserFactionsModel;

/// Draws decks as tiles, in the look of their screen. The game mode may be null everywhere.
class DrawDeck {
public:
    std::shared_ptr<DeckDisplay> build(const UserDeck& deck, const std::string& look,
                                       const GameMode* mode, bool canSelect,
                                       const std::string& version);
    /// The same deck has changed, or is chosen now.
    void update(DeckDisplay& tile, const UserDeck& deck, const GameMode* mode, bool canSelect,
                const std::string& version);

    /// The items of a list of decks.
    ListItems<UserDeck> items(const std::string& look, const GameMode* mode, bool canSelect,
                              const std::string& version);
    /// A faction of the computer's; "!" marks those that the player hasn't unlocked.
    std::shared_ptr<DeckDisplay> buildPracticeOpponent(const std::string& faction,
                                                       const std::string& look, bool isSelected,
                                                       const std::string& version);

private:
    void updateSigns(DeckDisplay& tile, const UserDeck& deck);
    void updateBadge(DeckDisplay& tile, const UserDeck& deck, const std::string& version);

    Inject<DrawRankBadge> badges_;
    Inject<Injector> injector_;
    Inject<LocalizedCMSText> texts_;
    Inject<NewMatchDeckList> list_;
    Inject<ServerConfigData> serverConfig_;
    Inject<UnlocksStrategy> unlocks_;
    Inject<UserFactionsModel> factions_;
};

}  // namespace quill
