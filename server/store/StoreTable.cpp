#include "server/store/StoreTable.h"

#include "server/content/TableRows.h"

namespace server {

StoreTable::StoreTable(const json::object& tables) {
    for (const auto& item : loadRows<quill::StoreItem>(tables, "Store")) {
        if (item.isTimedDeal) timedDeals_.push_back(item.name);
        items_[item.name] = item;
    }
    for (const auto& row : loadRows<quill::CardBundleItem>(tables, "CardBundleItem")) {
        Bundle& bundle = bundles_[row.bundle_name];
        const auto copies = std::size_t(row.quantity);
        bundle.cards.insert(bundle.cards.end(), copies, row.item);
        if (!row.notInDeck) bundle.deck.insert(bundle.deck.end(), copies, row.item);
    }
    constexpr std::string_view DECK_NAME = "store.title2.";
    for (const quill::Received& text : rowsOf(tables, "Localization")) {
        const std::string key = text.text("key");
        if (key.starts_with(DECK_NAME)) {
            deckNames_.emplace(key.substr(DECK_NAME.size()), text.text("text"));
        }
    }
}

const quill::StoreItem* StoreTable::find(std::string_view name) const {
    const auto found = items_.find(name);
    return found == items_.end() ? nullptr : &found->second;
}

std::string StoreTable::deckName(std::string_view item) const {
    const auto found = deckNames_.find(item);
    return found == deckNames_.end() ? std::string() : found->second;
}

const StoreTable::Bundle& StoreTable::bundle(std::string_view name) const {
    static const Bundle NONE;
    const auto found = bundles_.find(name);
    return found == bundles_.end() ? NONE : found->second;
}

}  // namespace server
