// How the state of a match is read and written.

#include "base/JsonLists.h"
#include "rules/state/cards/PlayerDeck.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/ResourceInstance.h"
#include "rules/state/pieces/BuildingInstance.h"
#include "rules/state/pieces/UnitInstance.h"

namespace quill {

using platform::member;

// The plain values only. Lists and maps are read in load() and written in save(), so a new one has
// to be added in both.
void MatchData::fields(Fields& field) {
    field("_id", id);
    field("side1", side1);
    field("side2", side2);
    field("turn", turn);
    field("turnCount", turnCount);
    field("map", map);
    field("player1_color", player1_color);
    field("player2_color", player2_color);
    field("player1_castle", player1_castle);
    field("player2_castle", player2_castle);
    field("player1_draw", player1_draw);
    field("player2_draw", player2_draw);
    field("player1_maxGold", player1_maxGold);
    field("player2_maxGold", player2_maxGold);
    field("player1_noDeck", player1_noDeck);
    field("player2_noDeck", player2_noDeck);
    field("summonId", summonId);
    field("turnExpiresIn", turnExpiresIn);
    field("v2BeginGameRequired", v2BeginGameRequired);
}

namespace {

/// Cards that are offered have a name and a place only.
std::vector<HandCard> readPicks(const json::value& names) {
    std::vector<HandCard> cards;
    for (std::string& name : readTexts(names)) {
        cards.push_back(std::make_shared<PlayerSpell>(std::move(name)));
        // The size is taken after the card has been added, hence the minus 1: three names get the
        // places 0, 1 and 2.
        cards.back()->ordinal = static_cast<std::int32_t>(cards.size()) - 1;
    }
    return cards;
}

// Names are enough, as readPicks() finds the places again from their order.
json::array writePicks(const std::vector<HandCard>& cards) {
    json::array names;
    for (const HandCard& card : cards) names.emplace_back(card->name);
    return names;
}

template <class Lists>
json::array writeTurn(const Lists& lists, std::int32_t turn) {
    // A turn for which nothing was dealt is written as an empty list, and looking for it adds no
    // entry.
    const auto found = lists.find(turn);
    return found == lists.end() ? json::array() : writeList(found->second);
}

}  // namespace

// Replaces the ghosts, action ordinals and user info too, which update() leaves as they are.
void MatchData::load(const json::object& data) {
    loadBoard(data);
    loadPieces<UnitInstance>(member(data, "ghostUnits"), units_.ghosts);
    loadPieces<BuildingInstance>(member(data, "ghostBuildings"), buildings_.ghosts);
    // Has to come before the random lists, which are filed under the turnCount read here.
    ServerLoaded::load(data);
    actionOrdinals_ = readMap<std::int32_t>(member(data, "actionOrdinals"), toWhole);
    userInfo_ = readMap<UserInfo>(member(data, "userInfo"), [](const json::value& info) {
        return UserInfo{toPlainText(member(info, "deckId")), toWhole(member(info, "deckRank"))};
    });
    loadRandomTargets(member(data, "randomTargets"), turnCount);
    loadRandomEnemyList(member(data, "randomEnemyList"), turnCount);
    loadRandomCardList(member(data, "randomCardList"), turnCount);
    loadCounts(data);
}

// A message without "buildings" is taken to bring no board, and changes nothing at all. Otherwise
// the board, the hands and the counts are replaced as a whole, not merged.
void MatchData::update(const json::object& data) {
    if (!data.contains("buildings")) return;
    loadBoard(data);
    player1_draw = toWhole(member(data, "player1_draw"));
    player2_draw = toWhole(member(data, "player2_draw"));
    player1_maxGold = toWhole(member(data, "player1_maxGold"));
    player2_maxGold = toWhole(member(data, "player2_maxGold"));
    summonId = toWhole(member(data, "summonId"));
    // Must be set before the lists below, which are filed under the new turn.
    turnCount = toWhole(member(data, "turnCount"));
    // A list missing from the message leaves what was dealt earlier for that turn, and the same
    // goes for the two lists that follow.
    if (const auto* list = data.if_contains("randomTargets")) loadRandomTargets(*list, turnCount);
    if (const auto* list = data.if_contains("randomEnemyList")) {
        loadRandomEnemyList(*list, turnCount);
    }
    if (const auto* list = data.if_contains("randomCardList")) loadRandomCardList(*list, turnCount);
    loadCounts(data);
}

// The records become new pieces, so a piece that someone kept from before is no longer the one on
// the board, even with the same id. Each new one must be given this state's counter, or its
// changes would not be counted here.
template <class Kind>
void MatchData::loadPieces(const json::value& list, Pieces& pieces) {
    pieces = readRecords<Kind, ICombatObjectInstance>(list);
    for (const Piece& piece : pieces) piece->setBoard(changes_);
    boardChanged();
}

// The part that load() and update() have in common. It leaves the ghosts alone, so pieces that
// have left the board stay known after an update.
void MatchData::loadBoard(const json::object& data) {
    loadPieces<UnitInstance>(member(data, "units"), units_.board);
    loadPieces<BuildingInstance>(member(data, "buildings"), buildings_.board);
    purses_ = readRecords<ResourceInstance>(member(data, "resources"));
    hands_ = readRecords<PlayerSpells>(member(data, "spellHand"));
    decks_ = readRecords<PlayerDeck>(member(data, "spellList"));
    startingPicks_ = readMap<std::vector<HandCard>>(member(data, "startingPicks"), readPicks);
    // Through dealt(), so that a clone which still shares the lists keeps its own special cards.
    dealt().specialCards = readMap<Names>(member(data, "specialCards"), readTexts);
}

void MatchData::loadCounts(const json::object& data) {
    handCounts_ = readMap<std::int32_t>(member(data, "handCount"), toWhole);
    sacrifices_ = readMap<std::vector<std::int32_t>>(member(data, "sacrificeRecord"), readWholes);
}

// Replaces what was filed for that turn rather than adding to it, as the two methods below do for
// their lists.
void MatchData::loadRandomTargets(const json::value& list, std::int32_t forTurn) {
    dealt().targets[forTurn] = readTexts(list);
}

void MatchData::loadRandomEnemyList(const json::value& list, std::int32_t forTurn) {
    dealt().enemies[forTurn] = readTexts(list);
}

void MatchData::loadRandomCardList(const json::value& list, std::int32_t forTurn) {
    dealt().cards[forTurn] = readWholes(list);
}

// A message of turn 6 files its targets under 6, but its enemies and cards under 7. Lists that it
// doesn't bring stay as they are.
void MatchData::loadChance(const json::object& message, std::int32_t ofTurn) {
    forgetPastChance();
    if (const auto* list = message.if_contains("randomTargets")) loadRandomTargets(*list, ofTurn);
    if (const auto* list = message.if_contains("randomEnemyList")) {
        loadRandomEnemyList(*list, ofTurn + 1);
    }
    if (const auto* list = message.if_contains("randomCardList")) {
        loadRandomCardList(*list, ofTurn + 1);
    }
}

// Measured by the state's turnCount, not by the turn of the message: at turn 6 the lists of turn 5
// go, while those of 6 and 7 stay. Without this the lists would grow with every turn, and each
// copy made by dealt() with them.
void MatchData::forgetPastChance() {
    const auto isPast = [this](const auto& list) { return list.first < turnCount; };
    std::erase_if(dealt().targets, isPast);
    std::erase_if(dealt().enemies, isPast);
    std::erase_if(dealt().cards, isPast);
}

// Writes under the keys that load() reads, so the two must be changed together.
json::object MatchData::save() const {
    json::object data = ServerLoaded::save();
    data["units"] = writeRecords(units_.board);
    data["buildings"] = writeRecords(buildings_.board);
    // A client that reloads the match knows who has left the board, like the other one.
    data["ghostUnits"] = writeRecords(units_.ghosts);
    data["ghostBuildings"] = writeRecords(buildings_.ghosts);
    data["resources"] = writeRecords(purses_);
    data["spellHand"] = writeRecords(hands_);
    data["spellList"] = writeRecords(decks_);
    data["startingPicks"] = writeMap(startingPicks_, writePicks);
    // Read from dealt_ directly, as dealt() would copy the shared lists and can't be called on a
    // const state.
    data["specialCards"] = writeMap(dealt_->specialCards, writeList<Names>);
    data["handCount"] = writeMap(handCounts_);
    data["actionOrdinals"] = writeMap(actionOrdinals_);
    data["sacrificeRecord"] = writeMap(sacrifices_, writeList<std::vector<std::int32_t>>);
    data["userInfo"] = writeMap(userInfo_, [](const UserInfo& info) {
        return json::object{{"deckId", info.deckId}, {"deckRank", info.deckRank}};
    });
    // Those of later turns come with their turns.
    data["randomTargets"] = writeTurn(dealt_->targets, turnCount);
    // The turn isn't written with the list; load() files it under the turnCount saved in the same
    // record.
    data["randomEnemyList"] = writeTurn(dealt_->enemies, turnCount);
    data["randomCardList"] = writeTurn(dealt_->cards, turnCount);
    return data;
}

}  // namespace quill
