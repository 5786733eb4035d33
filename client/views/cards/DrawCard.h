#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CardArt;
class CardDescriptionStrategy;
class CardSprite;
class CardTypeStrategy;
class CardValues;
class CurrentPlayer;
class GetCardInfo;
class MatchModel;
class Spell;
class SpellModel;

/// What a place shows of its cards.
struct CardOptions {
    std::string owner;  // whose card it is; empty: the player's here
    Piece instance;     // a piece on the board, whose own numbers the card shows
    std::int32_t quantity = 0;
    bool quantityEvenNone = false;  // "x0" is told too
    bool bigQuantity = false;
    bool hideText = false;
    bool quantAndRarityMode = false;
    bool largeTitleMode = false;
    bool fromHud = false;   // it lies in the hand, where lessons explain it
    bool fromPlay = false;  // it was just played, so a trap of the other player stays face down
    bool baseCard = false;  // with the printed cost, also in a match
};

/// Draws the cards of the content on card sprites, and three faces that are none of them.
class DrawCard {
public:
    // Special names: a trap that lies face down, "__cp_|50" and "__castle_neutral".
    static constexpr std::string_view TRAP = "__trap_card";
    static constexpr std::string_view POINTS = "__cp_";
    static constexpr std::string_view CASTLE = "__castle_";

    /// A name that nobody knows leaves the sprite as it was. Without a version, that of the current
    /// match.
    void update(CardSprite& card, const std::string& name, const HandCard& playerSpell,
                const CardOptions& options, const std::string& version = {}) const;

private:
    void write(CardSprite& card, const Spell& spell, const CardOptions& options) const;

    Inject<CardArt> art_;
    Inject<CardDescriptionStrategy> descriptions_;
    Inject<CardTypeStrategy> types_;
    Inject<CardValues> values_;
    Inject<CurrentPlayer> player_;
    Inject<GetCardInfo> info_;
    Inject<MatchModel> match_;
    Inject<SpellModel> spells_;
};

}  // namespace quill
