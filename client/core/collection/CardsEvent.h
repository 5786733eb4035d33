#pragma once

#include <string>

#include "platform/events/Event.h"

namespace quill {

struct DeckSelection {
    std::string id;
};
struct CardEarned {
    std::string version;  // of the content
    std::string cardName;
};

/// What the bus is told of the player's cards and decks.
namespace CardsEvent {
/// The deck that is edited is to be saved.
inline constexpr platform::Event<> SAVE{"CardsEvent.SAVE"};
/// The same when the player just goes away.
inline constexpr platform::Event<> SILENT_SAVE{"CardsEvent.SILENT_SAVE"};
/// The deck that is edited has other cards now, or is another one.
inline constexpr platform::Event<> UPDATED{"CardsEvent.UPDATED"};
/// The player is to edit this deck.
inline constexpr platform::Event<DeckSelection> DECK_SELECT{"CardsEvent.DECK_SELECT"};
/// The list of decks has changed, or something that it shows of one of them.
inline constexpr platform::Event<> DECKS_UPDATED{"CardsEvent.DECKS_UPDATED"};

/// All owned cards have come anew from the server.
inline constexpr platform::Event<> CARDS_LOADED{"CardsEvent.CARDS_LOADED"};
/// The owned cards have changed, or what is new among them.
inline constexpr platform::Event<> CARDS_UPDATED{"CardsEvent.CARDS_UPDATED"};
/// The player has a card that wasn't in the collection before.
inline constexpr platform::Event<CardEarned> CARD_EARNED{"cardEarned"};
}  // namespace CardsEvent

}  // namespace quill
