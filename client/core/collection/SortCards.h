#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "base/TextMap.h"
#include "client/core/collection/UserCard.h"

namespace quill {

class SpellModel;

/// The order in which cards stand in decks and lists: by cost, then title, a foil after its twin.
class SortCards {
public:
    /// Sorts anything by the names of its cards, unknown ones first. The version is loaded.
    template <class List, class Name = std::identity>
    void sortDeck(List& list, std::string_view version, Name name = {}) {
        const Places& places = placesOf(version);
        std::ranges::stable_sort(list, {}, [&](const auto& item) {
            const auto found = places.find(std::invoke(name, item));
            return found == places.end() ? -1 : found->second;
        });
    }

    /// Counts the copies in a list of cards, and sorts them so.
    std::vector<UserCard> count(const std::vector<std::string>& names, std::string_view version);

private:
    using Places = TextMap<std::int32_t>;  // of each card among all of the version
    const Places& placesOf(std::string_view version);

    Inject<SpellModel> spells_;
    std::map<std::string, Places, std::less<>> versions_;
};

}  // namespace quill
