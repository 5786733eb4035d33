/*
 * Builds the lists of card names that the collection shows, for deck building, for browsing and
 * for crafting. Each list passes through a Sieve, which applies the player's filters to one
 * content version. Deck building starts from the owned cards, crafting from the content's card
 * table, and browsing joins the owned cards with the missing ones from the table. For cards from
 * the table, isShown() also decides whether the player may know of them yet.
 */
#include "client/core/collection/DrawCardCollection.h"

#include <algorithm>

#include "client/core/cards/CardModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/servers/ServerClock.h"
#include "client/framework/config/Config.h"
#include "economy/Card.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(DrawCardCollection)

namespace {

constexpr std::int32_t HIGHEST_COST = 100;  // of cards that can be collected

/// The set that a filter's key stands for.
std::string_view setOf(std::string_view key) {
    // Two keys differ from the names in the card table; the others are used unchanged.
    if (key == "toc") return "tournament";
    return key == "core" ? "alpha" : key;
}

/// Lets only those cards pass that the player wants to see.
class Sieve {
public:
    // Keeps a reference to the filters, which must outlive the Sieve. The spells are verified
    // before the unchecked index is taken.
    Sieve(const CardFilters& filters, CardModel& rows, SpellModel& spells, std::string_view version)
        : filters_(filters), rows_(rows.getCardIndex(version)) {
        spells.verifySpells(version);
        spells_ = spells.fastUncheckedGetIndex(version);
    }

    // An empty faction, EVERY_COST and a type other than "units" or "spells" let everything
    // through. Costs above MAX_COST are filed under it: if it were 7, a card that costs 9 would
    // pass the filter for 7. A name without a spell never passes.
    bool passes(const std::string& name) const {
        const auto found = spells_->find(name);
        if (found == spells_->end() || found->second->cost > HIGHEST_COST) return false;
        const Spell& card = *found->second;
        return (filters_.faction.empty() || card.teamString == filters_.faction) &&
               (filters_.cost == CardFilters::EVERY_COST ||
                std::min(card.cost, CardFilters::MAX_COST) == filters_.cost) &&
               (filters_.type != "units" || card.isUnit) &&
               (filters_.type != "spells" || !card.isUnit) && passesSet(name);
    }
    bool isStarter(const std::string& name) const {
        const auto found = spells_->find(name);
        return found != spells_->end() && found->second->category == "starter";
    }

private:
    bool passesSet(const std::string& name) const {
        const auto row = rows_.find(name);
        // A name without a row passes whatever set is chosen. With no set chosen, legacy cards are
        // left out and have to be asked for by their set.
        if (row == rows_.end()) return true;
        if (filters_.set.empty()) return row->second->set != "legacy";
        return row->second->setString == setOf(filters_.set);
    }

    const CardFilters& filters_;
    const CardModel::Index& rows_;
    const SpellModel::Cards* spells_;
};

std::string foilOf(const std::string& card) { return std::string(GetCardInfo::SHINY) + card; }

}  // namespace

// Plain cards and foils both come through here, as filters.foils isn't looked at.
std::vector<std::string> DrawCardCollection::getFilterForDeckBuilding(const CardFilters& filters,
                                                                      std::string_view version) {
    const Sieve sieve(filters, *rows_, *spells_, version);
    std::vector<std::string> names;
    for (const UserCard& card : owned_->getListWithoutCopy()) {
        if (card.quantity > 0 && sieve.passes(card.name)) names.push_back(card.name);
    }
    return names;
}

// Owned cards come first, then the missing ones. The first part takes quantities above zero and
// the second the rest, so no name comes from both. filters.foils affects only the second part:
// with two plain copies and no foil, the plain name is in the first part and the foil can follow
// in the second.
std::vector<std::string> DrawCardCollection::getFilteredBySpellName(const CardFilters& filters,
                                                                    std::string_view version) {
    std::vector<std::string> names = getFilterForDeckBuilding(filters, version);
    const Sieve sieve(filters, *rows_, *spells_, version);
    for (const Card* row : *rows_->fastUncheckedGetList(version)) {
        if (!isShown(*row, false)) continue;
        const std::string name = filters.foils ? foilOf(row->spell_name) : row->spell_name;
        if (owned_->getQuantity(name) <= 0 && sieve.passes(name)) names.push_back(name);
    }
    return names;
}

std::vector<std::string> DrawCardCollection::getFilterForCrafting(const CardFilters& filters,
                                                                  std::string_view version) {
    const Sieve sieve(filters, *rows_, *spells_, version);
    std::vector<std::string> names;
    for (const Card* row : *rows_->fastUncheckedGetList(version)) {
        const std::string foil = foilOf(row->spell_name);
        // Owning either the plain card or its foil is enough to show both, even if the card is
        // hidden or not yet released.
        const bool isOwned =
            owned_->getQuantity(row->spell_name) != 0 || owned_->getQuantity(foil) != 0;
        if (!isShown(*row, isOwned)) continue;
        // The cards that come with a faction can only be written as foils.
        if (!filters.foils && sieve.isStarter(row->spell_name)) continue;
        const std::string& name = filters.foils ? foil : row->spell_name;
        if (sieve.passes(name)) names.push_back(name);
    }
    return names;
}

// Beta lifts only the hidden mark: a card with a release still ahead stays out there too, unless
// it is owned.
bool DrawCardCollection::isShown(const Card& row, bool isOwned) const {
    return isOwned || ((!row.isHidden || config_->beta) && row.isReleased(clock_->now()));
}

}  // namespace quill
