/*
 * Makes the caster or the opponent draw, by one of two paths. The commands specialCards and
 * perTreasure take cards from the front of a list in the match data, and shorten that list as they
 * go. Other commands hand a count to the draw by number. Both paths pass on the same card
 * modifiers, but only the first measures the room in the hand here.
 */
#include <algorithm>
#include <string>

#include "base/Injector.h"
#include "platform/data/Numbers.h"
#include "rules/play/hand/DrawCards.h"
#include "rules/play/hand/DrawCardsFromCount.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/spells/CardMod.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/GameTexts.h"

namespace quill {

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

INJECTABLE(DrawCardSpell)

template <>
ISpellHandler& findHandler<DrawCardSpell>(Injector& injector) {
    return injector.get<DrawCardSpell>();
}

namespace {

/// The first value says what is drawn, the others what happens to those cards.
PlayerSpell::Mods readMods(const SpellComponent& component) {
    PlayerSpell::Mods mods;
    // Starts at 1 because the first value isn't a modifier. "gain_attack|2" is stored as "2", a
    // name without a number as "1", and a repeated name keeps its last number.
    for (std::size_t i = 1; i < component.values.size(); ++i) {
        const CardMod mod = CardMod::read(component.values[i], 1);
        mods[mod.name] = platform::toText(mod.number);
    }
    return mods;
}

}  // namespace

Chain<> DrawCardSpell::doAction(Cast action, const SpellComponent& component) {
    const std::string opponent = match_->getCurrentOpponent(action->owner);
    std::string receiver = component.targets == "enemy" ? opponent : action->owner;
    if (component.command == "specialCards" || component.command == "perTreasure") {
        co_await drawSpecial(action, component, receiver);
        co_return;
    }
    if (component.command == "enemy") receiver = opponent;
    co_await points_->fromAction(receiver, action, getFullActiveValue(*action, component),
                                 readMods(component));
}

Chain<> DrawCardSpell::drawSpecial(Cast action, const SpellComponent& component,
                                   std::string receiver) {
    auto* dealt = match_->matchData()->getSpecialCards().find(component.getValue());
    if (!dealt) co_return;
    std::int32_t count =
        component.command == "perTreasure" ? match_->getTreasureAmount(receiver) : 1;
    // A multiplier replaces the count instead of multiplying it: 4 treasures with a multiplier of
    // 2 draw 2 cards.
    if (action->multiplier != 0) count = action->multiplier;
    const std::int32_t room = getRoom(receiver);
    // Compared before the count is cut, and with the room alone, so a list that runs short isn't
    // reported as a full hand.
    const bool isFull = count > room;
    // For a count of 5, room for 3 and 2 cards dealt, 2 are drawn. The lower bound keeps the
    // iterators below within the list.
    count = std::clamp(count, 0, std::min(room, std::int32_t(dealt->size())));

    // The cards are copied and removed before the first wait, so whatever runs during a draw no
    // longer finds them in the list.
    const std::vector<std::string> cards(dealt->begin(), dealt->begin() + count);
    dealt->erase(dealt->begin(), dealt->begin() + count);
    for (const std::string& card : cards) {
        co_await draw_->draw(receiver, action, 0, {card}, readMods(component));
    }
    if (isFull) send(PlayerGameControlsEvent::ERROR, {.error = texts_->get("error.handIsFull")});
}

std::int32_t DrawCardSpell::getRoom(const std::string& player) const {
    const std::int32_t most = content_->number("spellHandMax");
    // A hand above the limit gives 0, which also keeps the upper bound of the caller's clamp from
    // falling below its lower one.
    return std::max(most - match_->matchData()->getSpellHandCount(player), 0);
}

}  // namespace quill
