#include "client/core/cards/CardModel.h"

#include <algorithm>
#include <compare>

#include "platform/data/Encoding.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(CardModel)

namespace {

/// Players see titles in the order of UTF-16, in which rare signs stand before some common ones.
std::u16string toCodeUnits(std::string_view text) {
    std::u16string units;
    for (const char32_t code : platform::toCodePoints(text)) {
        if (code >= 0x10000) units += static_cast<char16_t>(0xD7C0 + (code >> 10));
        units += static_cast<char16_t>(code < 0x10000 ? code : 0xDC00 + (code & 0x3FF));
    }
    return units;
}

/// Where a card stands in the lists.
struct Place {
    bool unknown;  // without a card of the rules
    std::int32_t cost;
    bool untitled;
    std::u16string title;
    const Card* card;

    bool operator<(const Place& other) const {
        const auto order = std::tie(unknown, cost, untitled, title) <=>
                           std::tie(other.unknown, other.cost, other.untitled, other.title);
        return order == 0 ? card->spell_name > other.card->spell_name : order < 0;
    }
};

}  // namespace

void CardModel::postConstruct() { listen(CMSVersionEvent::LOADED, &CardModel::verifyFromEvt); }

bool CardModel::isVersionLoaded(std::string_view version) const {
    return versions_.find(version) != versions_.end();
}

void CardModel::loadData(const json::value* rows, const std::string& version) {
    if (!rows) return;
    Version& built = versions_[version];
    forEachRow(rows, [&](const json::object& row) {
        Card& base = built.cards.emplace_back();
        base.load(row);
        Card& foil = built.cards.emplace_back(base);
        foil.spell_name = std::string(GetCardInfo::SHINY) + base.spell_name;
        built.index[foil.spell_name] = &foil;
        built.index[base.spell_name] = &base;
        built.baseCards.push_back(&base);
    });
    sort(built.baseCards, version);
}

void CardModel::sort(std::vector<const Card*>& cards, const std::string& version) {
    spells_->verifySpells(version);
    const auto& spells = *spells_->fastUncheckedGetIndex(version);
    const auto& titles = *spells_->fastUncheckedGetLabels(version);
    std::vector<Place> places;
    for (const Card* card : cards) {
        const auto spell = spells.find(card->spell_name);
        if (spell == spells.end()) {
            places.push_back({true, 0, true, {}, card});
        } else {
            const std::string& title = titles.at(card->spell_name);
            places.push_back({false, spell->second->cost, title.empty(), toCodeUnits(title), card});
        }
    }
    std::ranges::stable_sort(places, std::less());
    std::ranges::transform(places, cards.begin(), &Place::card);
}

const CardModel::Version& CardModel::verified(std::string_view version) {
    static const Version NONE;
    verify(version);
    const auto found = versions_.find(version);
    return found == versions_.end() ? NONE : found->second;
}

const Card* CardModel::get(std::string_view name, std::string_view version) {
    const Index& index = getCardIndex(version);
    const auto found = index.find(name);
    return found == index.end() ? nullptr : found->second;
}

std::vector<const Card*> CardModel::all(std::string_view version) {
    std::vector<const Card*> cards;
    for (const Card& card : verified(version).cards) cards.push_back(&card);
    return cards;
}

std::vector<std::string> CardModel::allByName(std::string_view version) {
    std::vector<std::string> names;
    for (const Card& card : verified(version).cards) names.push_back(card.spell_name);
    return names;
}

std::vector<std::string> CardModel::allBaseCardsByName(std::string_view version) {
    std::vector<std::string> names = allByName(version);
    std::erase_if(names, GetCardInfo::isShinyFromName);
    return names;
}

const CardModel::Index& CardModel::getCardIndex(std::string_view version) {
    return verified(version).index;
}

const std::vector<const Card*>* CardModel::fastUncheckedGetList(std::string_view version) const {
    const auto found = versions_.find(version);
    return found == versions_.end() ? nullptr : &found->second.baseCards;
}

const CardModel::Index* CardModel::fastUncheckedGetIndex(std::string_view version) const {
    const auto found = versions_.find(version);
    return found == versions_.end() ? nullptr : &found->second.index;
}

}  // namespace quill
