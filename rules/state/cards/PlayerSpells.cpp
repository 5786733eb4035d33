/*
 * Keeps a hand with the newest card in front and gives its cards two numbers: an id from a counter
 * that is saved, and an ordinal that ranks them by arrival. The ordinal isn't saved but rebuilt
 * from the order of the list, so that order must be kept.
 */
#include "rules/state/cards/PlayerSpells.h"

#include <algorithm>

#include "base/JsonLists.h"

namespace quill {

void PlayerSpells::fields(Fields& field) {
    field("owner", owner);
    field("idCounter", idCounter);
    field("noDraw", noDraw);
}

void PlayerSpells::load(const json::object& data) {
    ServerLoaded::load(data);
    cards_ = readRecords<PlayerSpell>(platform::member(data, "cardHandWithData"));
    auto ordinal = static_cast<std::int32_t>(cards_.size());
    // Three cards get 2, 1 and 0, and the next one added gets 3.
    for (const HandCard& card : cards_) card->ordinal = --ordinal;
}

json::object PlayerSpells::save() const {
    json::object data = ServerLoaded::save();
    data["cardHandWithData"] = writeRecords(cards_);
    return data;
}

std::shared_ptr<PlayerSpells> PlayerSpells::clone() const {
    auto hand = std::make_shared<PlayerSpells>(*this);
    // The copied list still points to the same cards; without this step a change to a card would
    // show in both hands.
    for (HandCard& card : hand->cards_) card = std::make_shared<PlayerSpell>(*card);
    return hand;
}

HandCard PlayerSpells::addCardToHand(std::string_view name, const PlayerSpell::Mods& mods) {
    auto card = std::make_shared<PlayerSpell>(std::string(name));
    card->mods = mods;
    // One above the highest ordinal in the hand, or 0 in an empty one. The ordinal of a newest
    // card that was removed is thus given again, while its id is not.
    for (const HandCard& other : cards_)
        card->ordinal = std::max(card->ordinal, other->ordinal + 1);
    card->id = ++idCounter;
    cards_.insert(cards_.begin(), card);
    return card;
}

void PlayerSpells::remove(const HandCard& card) {
    // Compares pointers, so a card from a cloned hand isn't found here and nothing is removed.
    const auto found = std::ranges::find(cards_, card);
    if (found != cards_.end()) cards_.erase(found);
}

HandCard PlayerSpells::findByOrdinalOrName(std::int32_t ordinal, std::string_view name) const {
    auto found = std::ranges::find(cards_, ordinal, &PlayerSpell::ordinal);
    // An ordinal that no card has, such as the one that `SpellAction::load` sets, leads to the
    // name.
    if (found == cards_.end()) found = std::ranges::find(cards_, name, &PlayerSpell::name);
    return found == cards_.end() ? nullptr : *found;
}

HandCard PlayerSpells::findByCardId(std::int32_t id) const {
    const auto found = std::ranges::find(cards_, id, &PlayerSpell::id);
    return found == cards_.end() ? nullptr : *found;
}

}  // namespace quill
