#include "server/store/StoreTable.h"

#include "base/JsonLists.h"

namespace server {

StoreTable::StoreTable(const json::object& tables) {
    for (const auto& item :
         quill::readRecords<quill::StoreItem>(platform::member(tables, "Store"))) {
        if (item->isTimedDeal) timedDeals_.push_back(item->name);
        items_[item->name] = *item;
    }
    const json::value& rows = platform::member(tables, "CardBundleItem");
    if (!rows.is_array()) return;
    for (const json::value& row : rows.get_array()) {
        Bundle& bundle = bundles_[quill::toPlainText(platform::member(row, "bundle_name"))];
        const std::string card = quill::toPlainText(platform::member(row, "item"));
        const auto copies = std::size_t(quill::toWhole(platform::member(row, "quantity")));
        bundle.cards.insert(bundle.cards.end(), copies, card);
        if (quill::toFlag(platform::member(row, "notInDeck"))) continue;
        bundle.deck.insert(bundle.deck.end(), copies, card);
    }
}

const quill::StoreItem* StoreTable::find(std::string_view name) const {
    const auto found = items_.find(name);
    return found == items_.end() ? nullptr : &found->second;
}

const StoreTable::Bundle& StoreTable::bundle(std::string_view name) const {
    static const Bundle NONE;
    const auto found = bundles_.find(name);
    return found == bundles_.end() ? NONE : found->second;
}

}  // namespace server
