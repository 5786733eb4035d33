/*
 * Holds the state of a match in memory and the operations that change it. Pieces move from the
 * board to the ghosts when removed, and each such change raises a counter that the state shares
 * with its pieces, so that answers worked out from the board can be seen to be out of date. Hands,
 * decks and purses are lists of records found by owner. clone() gives the copy its own pieces and
 * counter, while the long lists of dealt chance stay shared until dealt() is called.
 */
#include "rules/state/match/MatchData.h"

#include <algorithm>
#include <ranges>

#include "platform/data/Json.h"
#include "rules/state/cards/PlayerDeck.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/ResourceInstance.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

MatchData::MatchData() = default;
MatchData::~MatchData() = default;

namespace {

bool contains(const Pieces& pieces, const Piece& piece) {
    return std::ranges::find(pieces, piece) != pieces.end();
}

// The first record of that owner, or null. The pointer is only borrowed: the record still belongs
// to the list.
template <class Records>
auto firstOf(const Records& records, std::string_view owner) {
    const auto found =
        std::ranges::find_if(records, [&](const auto& record) { return record->owner == owner; });
    return found == records.end() ? nullptr : found->get();
}

template <class Record>
void replace(std::vector<std::shared_ptr<Record>>& records, std::string_view owner,
             const json::object* next) {
    // All records of the owner go, even when there are several, and the new one is put at the end.
    // The order of the owners can therefore change.
    std::erase_if(records, [&](const auto& record) { return record->owner == owner; });
    if (!next) return;
    records.push_back(std::make_shared<Record>());
    records.back()->load(*next);
}

}  // namespace

// The private copy constructor copies pointers only, so the pieces, purses, hands and decks are
// replaced by copies one by one. A new member that holds a pointer needs its own step here.
std::shared_ptr<MatchData> MatchData::clone() const {
    const std::shared_ptr<MatchData> copy(new MatchData(*this));
    // Needed before setBoard() below, or the copied pieces would go on counting their changes on
    // the board of the original.
    copy->changes_ = std::make_shared<BoardCounts>();
    for (Kind* kind : {&copy->units_, &copy->buildings_}) {
        for (Piece& piece : kind->board) piece = piece->clone();
        for (Piece& piece : kind->ghosts) piece = piece->clone();
        for (const Piece& piece : kind->board) piece->setBoard(copy->changes_);
        for (const Piece& piece : kind->ghosts) piece->setBoard(copy->changes_);
    }
    for (Purse& purse : copy->purses_) purse = std::make_shared<ResourceInstance>(*purse);
    for (Hand& hand : copy->hands_) hand = hand->clone();
    for (Deck& deck : copy->decks_) deck = std::make_shared<PlayerDeck>(*deck);
    return copy;
}

void MatchData::useVersion(const std::string& version) {
    // The new version is stored in any case; the exchange returns the old one for the comparison.
    // With the same version the definitions remain valid and nothing is counted.
    if (std::exchange(version_, version) == version) return;
    for (const Kind* kind : {&units_, &buildings_}) {
        for (const Piece& piece : kind->board) piece->definition = nullptr;
        for (const Piece& piece : kind->ghosts) piece->definition = nullptr;
    }
    boardChanged();
}

// Copies the lists first if another state shares them, so a change here doesn't show there. Don't
// keep the reference across a clone(): the lists are shared again from then on, and writing
// through it would change both states.
MatchData::Dealt& MatchData::dealt() {
    if (dealt_.use_count() > 1) dealt_ = std::make_shared<Dealt>(*dealt_);
    return *dealt_;
}

void MatchData::add(const Piece& piece, Kind& kind) {
    piece->setBoard(changes_);
    kind.board.push_back(piece);
    boardChanged();
}

// The board loses whatever has the same id, while the ghosts are searched for this very piece, so
// removing it twice doesn't list it twice.
void MatchData::remove(Piece piece, Kind& kind) {
    std::erase_if(kind.board, [&](const Piece& other) { return other->id() == piece->id(); });
    if (!contains(kind.ghosts, piece)) kind.ghosts.push_back(piece);
    boardChanged();
}

bool MatchData::objectExists(const Piece& piece) const {
    return contains(units_.board, piece) || contains(buildings_.board, piece);
}

// Pieces on the board come before ghosts, so an id found in both gives the one still on the board.
Piece MatchData::getCombatObjectOrGhost(std::string_view pieceId) const {
    for (const Pieces* pieces :
         {&units_.board, &buildings_.board, &units_.ghosts, &buildings_.ghosts}) {
        if (Piece found = findPiece(*pieces, pieceId)) return found;
    }
    return nullptr;
}

std::string MatchData::takeSpecialCard(std::string_view group) {
    Names* names = dealt().specialCards.find(group);
    if (!names || names->empty()) return {};
    // The name has to be moved out before its entry is erased.
    std::string name = std::move(names->front());
    names->erase(names->begin());
    return name;
}

// A hand in the state is counted card by card, and the stored number serves only for a user
// without one. With 4 cards in the list the answer is 4, even if 5 is stored.
std::int32_t MatchData::getSpellHandCount(std::string_view user) const {
    const PlayerSpells* hand = firstOf(hands_, user);
    return hand ? static_cast<std::int32_t>(hand->getList().size()) : handCounts_.get(user);
}

void MatchData::incrementHandCount(std::string_view user) {
    setHandCount(user, getSpellHandCount(user) + 1);
}

void MatchData::decrementHandCount(std::string_view user) {
    setHandCount(user, getSpellHandCount(user) - 1);
}

void MatchData::setHandCount(std::string_view user, std::int32_t count) {
    handCounts_[user] = count;
}

std::int32_t MatchData::getDeckCount(std::string_view user) const {
    const PlayerDeck* deck = firstOf(decks_, user);
    return deck ? static_cast<std::int32_t>(deck->getList().size()) : 0;
}

void MatchData::updateHand(std::string_view user, const json::object* hand) {
    replace(hands_, user, hand);
}

void MatchData::updateDeck(std::string_view user, const json::object* deck) {
    replace(decks_, user, deck);
}

// A turn is noted once: two sacrifices in turn 3 leave a single 3 in the owner's list.
void MatchData::trackSacrifice(std::string_view owner) {
    if (!hasSacrificeRecord(owner, turnCount)) sacrifices_[owner].push_back(turnCount);
}

bool MatchData::hasSacrificeRecord(std::string_view owner, std::int32_t forTurn) const {
    const auto* turns = sacrifices_.find(owner);
    return turns && std::ranges::find(*turns, forTurn) != turns->end();
}

std::string MatchData::getDeckId(std::string_view owner) const {
    return userInfo_.get(owner).deckId;
}

std::int32_t MatchData::getDeckRank(std::string_view owner) const {
    return userInfo_.get(owner).deckRank;
}

namespace {

json::array livingPieces(const Pieces& pieces) {
    json::array list;
    for (const Piece& piece : pieces) {
        if (piece->isDead()) continue;
        list.push_back(
            {piece->id(), piece->x(), piece->y(), piece->name(), piece->owner(), piece->health()});
    }
    return list;
}

}  // namespace

// Gives three parts: living units, living buildings, and the cards of both hands, side1 first. The
// order of the values counts as much as the values, since they carry no keys.
json::array MatchData::getRemoteValidationState() const {
    json::array cards;
    for (const std::string& side : {side1, side2}) {
        // The last hand, where all other look-ups take the first.
        const PlayerSpells* hand = firstOf(hands_ | std::views::reverse, side);
        if (!hand) continue;
        for (const HandCard& card : hand->getList()) cards.push_back({card->id, card->name});
    }
    // The cards are wrapped in one more list: two cards give [[[id, name], [id, name]]] as the
    // third part.
    return {livingPieces(units_.board), livingPieces(buildings_.board), json::array(1, cards)};
}

}  // namespace quill
