/*
 * Holds one match with its board state and answers look-ups into the two. loadNewMatch() replaces
 * both records, renews the lifetime that run() binds its chains to, and then tells listeners in a
 * fixed order. Methods that need the board ask matchData() first, which is null unless match and
 * state are both set; after that check they use match_ and state_ directly. Hands, decks and
 * purses are found by comparing the owner of each record with the given user id.
 */
#include "rules/state/match/MatchModel.h"

#include <algorithm>
#include <stdexcept>

#include "base/GenericIdService.h"
#include "base/LoggedError.h"
#include "platform/data/Json.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/PlayerDeck.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/content/GameMode.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchDataSet.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchState.h"
#include "rules/state/match/ResourceInstance.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(MatchModel)

MatchModel::MatchModel() = default;
MatchModel::~MatchModel() = default;

namespace {

// A lasting object, since currentVersion() and gameMode() return references and a temporary would
// be gone before the caller could read it.
const std::string NONE;

}  // namespace

void MatchModel::run(Chain<> chain, Done over) {
    ChainRun::start(std::move(chain), matchLife_, *tweener_,
                    [this, over = std::move(over)](std::exception_ptr error) {
                        // A null error means that the chain ended without one. Reporting comes
                        // first, so the log entry precedes whatever `over` sets going.
                        if (error) report(error);
                        if (over) over();
                    });
}

void MatchModel::report(std::exception_ptr error) {
    try {
        // An exception_ptr gives up its message only when it is rethrown, hence the throw and the
        // catch in one place.
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        send(LOG_ERROR, {.message = exception.what()});
    }
}

void MatchModel::loadNewMatch(const MatchDataSet& set) {
    // Comes first, so that what waits on the former load has ended before the records below are
    // replaced.
    matchLife_.renew();
    match_ = set.match;
    state_ = set.state;
    // matchData() reads the two members just set, so this has to follow them. A set without a
    // match leaves null here, even if it carries a state.
    boardChanges_ = matchData() ? state_->boardChanges() : nullptr;
    castOnDeathHandled.reset();
    // A new guid makes validateAsync() refuse whoever remembered the former one, also when the
    // same match is loaded again.
    guid_ = ids_->generateMockGuid();
    if (state_) state_->useVersion(currentVersion());
    // A turn that is under way restores its counts after they were cleared.
    send(TurnEvent::NEW_TURN);
    if (set.supportContext) send(LOAD_SUPPORT_CONTEXT, *set.supportContext);
    send(MatchEvent::RESET);
    send(MatchEvent::NEW_MATCH_LOADED);
    // A set whose two ids differ is still loaded and announced above, but the board is not
    // declared up to date.
    if (state_ && match_ && state_->id == match_->id) send(MatchEvent::MATCH_UPDATED);
}

// guid_ keeps its value, yet validateAsync() refuses it from here on, because it also asks for
// match_. No event is sent, unlike in loadNewMatch().
void MatchModel::clear() {
    matchLife_.renew();
    match_.reset();
    state_.reset();
    boardChanges_.reset();
    castOnDeathHandled.reset();
}

std::string MatchModel::currentId() const { return match_ ? match_->id : NONE; }
const std::string& MatchModel::currentVersion() const { return match_ ? match_->version : NONE; }
const std::string& MatchModel::gameMode() const { return match_ ? match_->gameMode : NONE; }
bool MatchModel::isHeroMode() const { return gameMode() == GameMode::HERO; }

std::string MatchModel::currentTurn() const {
    const MatchData* state = matchData();
    if (!state) return {};
    // The state's turn takes precedence and the match's is the fallback: with "" in the state and
    // "p1" in the match the answer is "p1".
    return state->turn.empty() ? match_->turn : state->turn;
}

// Writes both records, so that the precedence in currentTurn() cannot bring up an outdated player.
void MatchModel::setCurrentTurn(const std::string& userId) {
    MatchData* state = matchData();
    if (!state) return;
    match_->turn = userId;
    state->turn = userId;
}

// Whoever is not player1 gets 2. That includes a user who is in neither seat, and everybody while
// no match is loaded.
std::int32_t MatchModel::getPlayerSide(std::string_view userId) const {
    return match_ && userId == match_->player1 ? 1 : 2;
}

std::string MatchModel::getCurrentOpponent(std::string_view userId) const {
    if (!match_) return {};
    if (userId == match_->player1) return match_->player2;
    return userId == match_->player2 ? match_->player1 : std::string();
}

// The static list gives the returned reference something to refer to that outlives the call when
// there is no match.
const Pieces& MatchModel::boardUnits() const {
    static const Pieces EMPTY;
    return matchData() ? state_->getUnits() : EMPTY;
}

const Pieces& MatchModel::boardBuildings() const {
    static const Pieces EMPTY;
    return matchData() ? state_->getBuildings() : EMPTY;
}

const Pieces& MatchModel::boardObjects() const {
    // The joined list is kept under the current boardChanges() and worked out again once that
    // differs. Three units and two buildings give five entries, the units at 0 to 2 and the
    // buildings at 3 and 4.
    return objects_.get(boardChanges(), [this] {
        Pieces pieces = boardUnits();
        pieces.insert(pieces.end(), boardBuildings().begin(), boardBuildings().end());
        return pieces;
    });
}

void MatchModel::addObject(const Piece& piece) {
    if (!matchData()) return;
    piece->isBuilding() ? state_->addBuilding(piece) : state_->addUnit(piece);
}

void MatchModel::deleteObject(const Piece& piece) {
    if (!matchData()) return;
    piece->isBuilding() ? state_->removeBuilding(piece) : state_->removeUnit(piece);
}

bool MatchModel::isOnBoard(const Piece& piece) const {
    return matchData() && state_->objectExists(piece);
}

Piece MatchModel::getCombatObject(std::string_view id) const {
    return matchData() ? state_->getCombatObjectOrGhost(id) : nullptr;
}

// Since the search goes through getCombatObject(), a unit that has left the board is found too.
// The id of a building gives null.
Piece MatchModel::getUnit(std::string_view id) const {
    Piece found = getCombatObject(id);
    return found && !found->isBuilding() ? found : nullptr;
}

Piece MatchModel::getBuilding(std::string_view id) const {
    Piece found = getCombatObject(id);
    return found && found->isBuilding() ? found : nullptr;
}

// Searches just the two board lists, not the wider look-up of getCombatObject(). Units are tried
// first, so a unit would win over a building with the same id.
Piece MatchModel::getExistingCombatObject(std::string_view id) const {
    const Piece unit = findPiece(boardUnits(), id);
    return unit ? unit : findPiece(boardBuildings(), id);
}

// Board and departed pieces come first, the action's originalTarget last, and that one counts only
// if its id matches. If "u7" is not found, an originalTarget "u7" is returned, while an
// originalTarget "u8" gives null.
Piece MatchModel::getTargetFromAction(const SpellAction* action,
                                      std::string_view primaryTarget) const {
    if (primaryTarget.empty()) return nullptr;
    if (Piece found = getCombatObject(primaryTarget)) return found;
    const Piece aimed = action ? action->originalTarget : nullptr;
    return aimed && aimed->id() == primaryTarget ? aimed : nullptr;
}

namespace {

/// All records of the list that the user owns.
template <class Record>
std::vector<std::shared_ptr<Record>> ownedBy(std::string_view user,
                                             std::vector<std::shared_ptr<Record>> records) {
    // The list was taken by value, so erasing leaves the state's own list as it was. The records
    // themselves are shared, which lets addSpell() and removeSpell() change the real hands through
    // this copy.
    std::erase_if(records, [&](const auto& record) { return record->owner != user; });
    return records;
}

template <class Record>
Record* firstOf(std::string_view user, const std::vector<std::shared_ptr<Record>>& records) {
    const auto isTheirs = [&](const auto& record) { return record->owner == user; };
    const auto found = std::ranges::find_if(records, isTheirs);
    // The pointer does not own the record: it is valid only as long as a shared_ptr elsewhere,
    // such as the one in the state's list, keeps it alive.
    return found == records.end() ? nullptr : found->get();
}

}  // namespace

std::vector<HandCard> MatchModel::getSpells(std::string_view userId, bool require) const {
    if (!matchData()) {
        if (require) throw std::runtime_error("REQUIRE - no match data");
        return {};
    }
    const auto hands = ownedBy(userId, state_->getSpells());
    // What is required is a hand, not cards: a hand without cards passes and yields an empty list.
    if (hands.empty() && require) {
        throw std::runtime_error("REQUIRE - invalid user " + std::string(userId));
    }
    std::vector<HandCard> cards;
    for (const auto& hand : hands) {
        // Several hands of one user are joined in the order of the state's list.
        cards.insert(cards.end(), hand->getList().begin(), hand->getList().end());
    }
    return cards;
}

PlayerSpells* MatchModel::getPlayerSpells(std::string_view userId) const {
    return matchData() ? firstOf(userId, state_->getSpells()) : nullptr;
}

PlayerDeck* MatchModel::getDeck(std::string_view userId) const {
    return matchData() ? firstOf(userId, state_->getDecks()) : nullptr;
}

const std::vector<HandCard>* MatchModel::getStartingPicks(std::string_view owner) const {
    return matchData() ? state_->getStartingPicks().find(owner) : nullptr;
}

HandCard MatchModel::addSpell(std::string_view userId, std::string_view cardName,
                              const PlayerSpell::Mods& mods, bool dispatchUpdate) {
    if (!matchData()) return nullptr;
    state_->incrementHandCount(userId);
    HandCard card;
    if (!cardName.empty()) {
        for (const auto& hand : ownedBy(userId, state_->getSpells())) {
            // Each hand of the user receives the card, and the one returned comes from the last of
            // them. Without a hand it stays null.
            card = hand->addCardToHand(cardName, mods);
        }
    }
    if (dispatchUpdate) send(SpellEvent::LIST_UPDATED);
    return card;
}

void MatchModel::removeSpell(std::string_view userId, const HandCard& card, bool dispatchUpdate) {
    if (!matchData()) return;
    state_->decrementHandCount(userId);
    // A null card skips the hands, but the count above has already gone down, the counterpart of
    // adding a card without a name.
    if (card) {
        for (const auto& hand : ownedBy(userId, state_->getSpells())) hand->remove(card);
    }
    if (dispatchUpdate) send(SpellEvent::LIST_UPDATED);
}

bool MatchModel::waitingForPicks() const {
    return match_ && match_->gameState == MatchState::MULLIGAN;
}

bool MatchModel::waitingToDisplayCards() const {
    return waitingForPicks() || (match_ && match_->gameState == MatchState::STARTING);
}

void MatchModel::playerPickedStart(const json::object& message, const json::object* deck) {
    const std::string user = toPlainText(platform::member(message, "forUser"));
    // The entry in the starting picks marks a choice that is still open. It is also null without
    // match data, so state_ may be used below.
    if (!getStartingPicks(user)) return;
    state_->updateHand(user, platform::member(message, "spellHand").if_object());
    state_->updateDeck(user, deck);
    // Closes the choice, so that a repeated message for this user returns at the check above.
    state_->clearStartingPicks(user);
}

void MatchModel::opponentPickedStart(const json::object& message, const json::object* deck,
                                     const json::object* hand) {
    const std::string user = toPlainText(platform::member(message, "forUser"));
    if (!getStartingPicks(user)) return;
    // The number of cards comes from the message, while the cards themselves come separately in
    // `hand`.
    state_->setHandCount(user, toWhole(platform::member(message, "handCount")));
    state_->clearStartingPicks(user);
    state_->updateDeck(user, deck);
    state_->updateHand(user, hand);
}

std::vector<std::shared_ptr<ResourceInstance>> MatchModel::getResources(
    std::string_view userId) const {
    if (!matchData()) return {};
    return ownedBy(userId, state_->getResources());
}

const ResourceInstance* MatchModel::getPurse(std::string_view owner) const {
    return matchData() ? firstOf(owner, state_->getResources()) : nullptr;
}

std::int32_t MatchModel::getGoldAmount(std::string_view owner) const {
    const ResourceInstance* purse = getPurse(owner);
    // No purse and a purse with nothing in it both read as 0.
    return purse ? purse->amount : 0;
}

std::int32_t MatchModel::getTreasureAmount(std::string_view owner) const {
    const ResourceInstance* purse = getPurse(owner);
    return purse ? purse->treasure : 0;
}

std::string MatchModel::getOwnerColor(std::string_view owner) const {
    if (!matchData()) return {};
    if (owner == match_->player1) return state_->player1_color;
    // An owner in neither seat gets "npc", whereas a missing match gives the empty text above.
    return owner == match_->player2 ? state_->player2_color : "npc";
}

std::string MatchModel::getMapObjectColor(const Piece& piece) const {
    return piece ? getOwnerColor(piece->owner()) : std::string();
}

std::string MatchModel::getCastleNameOrNeutral(std::string_view owner) const {
    std::string castle;
    if (matchData() && owner == match_->player1) castle = state_->player1_castle;
    if (matchData() && owner == match_->player2) castle = state_->player2_castle;
    // Three cases end here as "neutral": no match data, an owner in neither seat, and a player
    // whose castle is not set.
    return castle.empty() ? "neutral" : castle;
}

// Reads 0 without a match, when the two writing methods below do nothing.
std::int32_t MatchModel::getActionOrdinal(std::string_view userId) const {
    return matchData() ? state_->getActionOrdinal(userId) : 0;
}

void MatchModel::incrementActionOrdinal(std::string_view userId) {
    if (matchData()) state_->incrementActionOrdinal(userId);
}

void MatchModel::setActionOrdinal(std::string_view userId, std::int32_t value) {
    if (matchData()) state_->setActionOrdinal(userId, value);
}

}  // namespace quill
