#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

class ActivateEventSpells;
class CardFeedback;
class CurrentPlayer;
class GameTexts;
class MatchContent;
class MatchModel;
class PlayerEffectsProvider;

/// Puts cards into a hand.
class DrawCards : public BusListener {
public:
    /// The cards named, also into a full hand, then up to `count` from the top of the deck.
    Chain<> draw(std::string owner, Action source, std::int32_t count,
                 std::vector<std::string> cards = {}, PlayerSpell::Mods mods = {});

private:
    /// How many of the cards the hand has room for.
    std::int32_t limitToHand(const std::string& owner, std::int32_t count);
    void add(const std::string& owner, const std::string& card, const PlayerSpell::Mods& mods,
             const Action& giver);
    Chain<> castOnDraw(std::string owner, std::size_t cards);

    Inject<ActivateEventSpells> activate_;
    Inject<CardFeedback> feedback_;
    Inject<CurrentPlayer> player_;
    Inject<GameTexts> texts_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PlayerEffectsProvider> effects_;
};

}  // namespace quill
