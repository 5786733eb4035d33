#pragma once

#include <algorithm>

#include "base/Listed.h"

namespace quill {

/// A deck of the player, or a line between decks in a list of them.
class UserDeck : public Listed<UserDeck> {
public:
    std::vector<std::string>& getCardList() { return cards_; }
    const std::vector<std::string>& getCardList() const { return cards_; }
    const std::vector<std::string>& getTeams() const { return teams_; }
    bool hasTeam(std::string_view team) const { return std::ranges::count(teams_, team) > 0; }
    void addTeam(const std::string& team) { teams_.push_back(team); }
    void add(const std::string& card) { cards_.push_back(card); }
    /// Takes out one copy, if there is any.
    void remove(std::string_view card);
    /// Keeps no more copies of the card than that.
    void constrainQuantity(std::string_view card, std::int32_t quantity);

    std::string id;
    std::string label;
    std::string castleName;
    bool isStandardMode = false;  // without the cards of old
    bool isPlacementsComplete = false;
    std::int32_t placementMatchCount = 0;
    std::int32_t placementRequired = 0;
    std::int32_t stars = 0;
    std::int32_t rank = 0;
    std::int32_t saves = 0;    // how often it was changed, on any device
    bool defaultDeck = false;  // ready-made
    bool isDev = false;        // for development alone
    bool isSpacer = false;     // a heading
    bool ui_selected = false;  // in a list where one of them is chosen

protected:
    void fields(Fields& field) override;

private:
    std::vector<std::string> teams_;  // factions, the main one first
    std::vector<std::string> cards_;  // each as often as it is in the deck
};
BOOST_DESCRIBE_STRUCT(UserDeck, (),
                      (label, castleName, isStandardMode, isPlacementsComplete, placementMatchCount,
                       placementRequired, stars, rank, saves, defaultDeck, isDev))

}  // namespace quill
