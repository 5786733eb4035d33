#include "client/views/collection/FilteredCards.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/core/collection/CardSearch.h"
#include "client/core/collection/DrawCardCollection.h"
#include "client/core/collection/FullCollectionScreenModel.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/decks/DeckEditorModel.h"

namespace quill {

INJECTABLE(FilteredCards)

CardFilters FilteredCards::filters() const {
    return {.faction = chosen_->getFactionFilter(),
            .set = chosen_->getSetFilter(),
            .type = chosen_->getTypeFilter(),
            .cost = chosen_->getCostFilter(),
            .foils = chosen_->getFoilsOn()};
}

std::string FilteredCards::choices(const std::string& text) const {
    const CardFilters all = filters();
    return fmt::format("{}-{}-{}-{}-{}-text:{}", all.faction, all.set, all.type, all.cost,
                       all.foils, text);
}

bool FilteredCards::isForDeck() const {
    return view_->state() == MyCardsViewStateModel::DECK_EDIT && editor_->current();
}

std::vector<std::string> FilteredCards::list(const std::string& text,
                                             const std::string& version) const {
    const CardFilters all = filters();
    const bool isCrafting = view_->state() == MyCardsViewStateModel::CRAFTING;
    return search_->find(isForDeck()  ? forDeck(all, version)
                         : isCrafting ? collection_->getFilterForCrafting(all, version)
                                      : collection_->getFilteredBySpellName(all, version),
                         text, version);
}

std::vector<std::string> FilteredCards::forDeck(const CardFilters& filters,
                                                const std::string& version) const {
    auto names = collection_->getFilterForDeckBuilding(filters, version);
    const auto fitting = editor_->getUnusedCards();
    std::erase_if(names, [&](const std::string& name) {
        return std::ranges::find(fitting, name, &UserCard::name) == fitting.end();
    });
    return names;
}

}  // namespace quill
