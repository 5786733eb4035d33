#include "client/core/collection/SortCards.h"

#include <tuple>

#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(SortCards)

std::vector<UserCard> SortCards::count(const std::vector<std::string>& names,
                                       std::string_view version) {
    std::vector<UserCard> cards;
    for (const std::string& name : names) {
        const auto known = std::ranges::find(cards, name, &UserCard::name);
        known == cards.end() ? cards.push_back({name, 1}) : void(++known->quantity);
    }
    sortDeck(cards, version, &UserCard::name);
    return cards;
}

const SortCards::Places& SortCards::placesOf(std::string_view version) {
    const auto known = versions_.find(version);
    if (known != versions_.end()) return known->second;
    spells_->verifySpells(version);
    const auto& titles = *spells_->fastUncheckedGetLabels(version);
    std::vector<const Spell*> cards;
    for (const auto& [name, card] : *spells_->fastUncheckedGetIndex(version)) {
        cards.push_back(card.get());
    }
    std::ranges::sort(cards, [&](const Spell* one, const Spell* other) {
        const auto key = [&](const Spell* card) {
            return std::tie(card->cost, titles.find(card->name)->second);
        };
        return key(one) != key(other) ? key(one) < key(other) : one->name > other->name;
    });
    Places& places = versions_[std::string(version)];
    for (const Spell* card : cards) {
        places.emplace(card->name, static_cast<std::int32_t>(places.size()));
    }
    return places;
}

}  // namespace quill
