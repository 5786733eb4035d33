#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/TextMap.h"
#include "economy/StoreItem.h"

namespace server {

/// What the shop of a content version sells.
class StoreTable {
public:
    explicit StoreTable(const json::object& tables);

    /// Null for an unknown name.
    const quill::StoreItem* find(std::string_view name) const;
    /// The names of those that take turns, in the order of the content.
    const std::vector<std::string>& timedDeals() const { return timedDeals_; }

    /// The cards of a deck or set, each as often as it is in there.
    struct Bundle {
        std::vector<std::string> cards;
        std::vector<std::string> deck;  // those of them that are also in the deck
    };
    const Bundle& bundle(std::string_view name) const;
    /// How a deck of the shop is called; empty when it has no name.
    std::string deckName(std::string_view item) const;

private:
    quill::TextMap<quill::StoreItem> items_;
    std::vector<std::string> timedDeals_;
    quill::TextMap<Bundle> bundles_;
    quill::TextMap<std::string> deckNames_;
};

}  // namespace server
