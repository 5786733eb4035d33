#pragma once

#include <string>

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class DrawCards;
class DrawCardsFromCount;
class GameTexts;

/// Lets a player draw: cards that the server chose for the match, or from the deck.
class DrawCardSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Chain<> drawSpecial(Cast action, const SpellComponent& component, std::string receiver);
    /// How many cards fit into the player's hand.
    std::int32_t getRoom(const std::string& player) const;

    Inject<DrawCards> draw_;
    Inject<DrawCardsFromCount> points_;
    Inject<GameTexts> texts_;
};

}  // namespace quill
