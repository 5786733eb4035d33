#include "server/matches/Scenario.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "base/Split.h"
#include "economy/Card.h"
#include "platform/data/Json.h"
#include "platform/data/Numbers.h"
#include "server/content/TableRows.h"

namespace server {

namespace {

constexpr const char* TABLE = "Scenario";
constexpr const char* CASTLE = "castle";

/// What the row says about one side.
class SideOfRow {
public:
    SideOfRow(const json::object& row, std::size_t side)
        : row_(row), prefix_("side" + std::to_string(side + 1) + "_") {}

    const json::value& operator[](const char* column) const {
        return platform::member(row_, prefix_ + column);
    }

private:
    const json::object& row_;
    std::string prefix_;
};

/// The first cards of the deck are the hand, and the others follow in their order. Without a number
/// of cards the player chooses from a shuffled deck, as in any match.
void dealHand(const SideOfRow& row, std::size_t side, json::object& state) {
    if (row["hand"].is_null()) return;
    const auto cards = quill::readCards(quill::readTexts(row["cards"]));
    const auto rest =
        cards.begin() + std::min<std::size_t>(quill::toWhole(row["hand"]), cards.size());
    json::array cardsInHand;
    for (auto card = cards.begin(); card != rest; ++card) {
        // The newest card stands first.
        cardsInHand.insert(cardsInHand.begin(),
                           json::object{{"id", cardsInHand.size() + 1}, {"name", *card}});
    }
    json::object& hand = state["spellHand"].get_array()[side].get_object();
    hand["idCounter"] = cardsInHand.size();
    hand["cardHandWithData"] = std::move(cardsInHand);
    json::object& deck = state["spellList"].get_array()[side].get_object();
    deck["spells"] = json::array(rest, cards.end());
    platform::eraseKey(state["startingPicks"].get_object(), quill::toPlainText(deck.at("owner")));
}

json::object makeUnit(const json::object& tables, std::size_t side, const std::string& name,
                      json::object& state) {
    const json::object* row = findRow(tables, "Unit", name);
    if (!row) throw std::runtime_error("a scenario needs the unit " + name);
    const json::value& owner = state.at(side == 0 ? "side1" : "side2");
    const std::int32_t id = quill::toWhole(state.at("summonId")) + 1;
    state["summonId"] = id;
    return {{"_id", std::to_string(id)},
            {"name", name},
            {"owner", owner},
            {"originalOwner", owner},
            {"facing", side == 0 ? 1 : -1},
            {"health", platform::member(*row, "health")},
            {"armor", quill::toWhole(platform::member(*row, "armorV2"))},
            {"effects", json::array()}};
}

/// "archer,14,12" is a unit and its tile. A fourth part is its health, if it isn't the usual one.
void place(const json::object& tables, std::size_t side, const std::string& entry,
           json::object& state) {
    const auto parts = quill::split(entry, ',');
    json::array& units = state["units"].get_array();
    const bool isCastle = parts.at(0) == CASTLE;
    if (!isCastle) units.push_back(makeUnit(tables, side, parts[0], state));
    json::object& piece =
        (isCastle ? state["buildings"].get_array()[side] : units.back()).get_object();
    piece["x"] = platform::toInt32(parts.at(1));
    piece["y"] = platform::toInt32(parts.at(2));
    if (parts.size() > 3) piece["health"] = platform::toInt32(parts[3]);
}

}  // namespace

bool equipForScenario(const json::object& tables, std::string_view scenario,
                      std::array<Player, 2>& players) {
    const json::object* row = findRow(tables, TABLE, scenario);
    if (!row) return false;
    for (std::size_t side = 0; side < 2; ++side) {
        const SideOfRow columns(*row, side);
        players[side].deckId.clear();
        players[side].castle = "neutral";  // lessons speak of castles, so it should look like one
        players[side].teams = quill::readTexts(columns["team"]);
        players[side].cards = quill::readCards(quill::readTexts(columns["cards"]));
    }
    return true;
}

void arrangeScenario(const json::object& tables, std::string_view scenario, json::object& state) {
    const json::object* row = findRow(tables, TABLE, scenario);
    if (!row) return;
    if (const auto* map = row->if_contains("map")) state["map"] = *map;
    for (std::size_t side = 0; side < 2; ++side) {
        const SideOfRow columns(*row, side);
        state[side == 0 ? "player1_maxGold" : "player2_maxGold"] = quill::toWhole(columns["gold"]);
        dealHand(columns, side, state);
        for (const std::string& entry : quill::readTexts(columns["pieces"])) {
            place(tables, side, entry, state);
        }
    }
}

}  // namespace server
