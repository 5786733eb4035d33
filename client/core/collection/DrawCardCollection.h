#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"

namespace quill {

class Card;
class CardModel;
class Config;
class ServerClock;
class SpellModel;
class UserCardsModel;

/// Which cards the player wants to see. Empty texts let all pass.
struct CardFilters {
    static constexpr std::int32_t EVERY_COST = -1;
    static constexpr std::int32_t MAX_COST = 7;  // and all above

    std::string faction;  // "neutral" for cards without one
    std::string set;      // without it, all but the old ones
    std::string type;     // "units", "spells"
    std::int32_t cost = EVERY_COST;
    bool foils = false;  // in place of the plain cards that aren't owned
};

/// The names of the cards that the collection shows, by cost and title.
class DrawCardCollection {
public:
    /// Those that the player owns, then the others.
    std::vector<std::string> getFilteredBySpellName(const CardFilters& filters,
                                                    std::string_view version);
    /// All that can be had, owned or not.
    std::vector<std::string> getFilterForCrafting(const CardFilters& filters,
                                                  std::string_view version);
    /// Those that the player owns.
    std::vector<std::string> getFilterForDeckBuilding(const CardFilters& filters,
                                                      std::string_view version);

private:
    bool isShown(const Card& row, bool isOwned) const;

    Inject<CardModel> rows_;
    Inject<Config> config_;
    Inject<ServerClock> clock_;
    Inject<SpellModel> spells_;
    Inject<UserCardsModel> owned_;
};

}  // namespace quill
