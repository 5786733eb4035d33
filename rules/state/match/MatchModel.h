#pragma once

#include <memory>
#include <optional>
#include <set>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "platform/data/JsonFwd.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/pieces/BoardAnswer.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class GenericIdService;
class Match;
class MatchData;
class PlayerDeck;
class PlayerSpells;
class ResourceInstance;
class SpellAction;
struct MatchDataSet;

/// The match that this client shows, and every look-up into its board. Without a match there is
/// nothing to find and nothing to change.
class MatchModel : public BusListener {
public:
    /// The id of the opponent while one is looked for.
    static constexpr std::string_view MATCHMAKING = "matchmaking";

    MatchModel();
    ~MatchModel() override;

    /// Only ChangeCombatObjects calls this, since the board has to follow.
    void loadNewMatch(const MatchDataSet& set);
    void clear();
    /// Names this very load of the match. Who waits for something remembers it, and goes on only if
    /// it is still valid: a new load ends all that was under way.
    const std::string& guid() const { return guid_; }
    bool validateAsync(std::string_view guid) const { return match_ && guid == guid_; }
    /// Ends with this load of the match. What waits inside the match belongs to it: listeners,
    /// delayed calls, answers of the screen.
    const platform::Lifetime& life() const { return matchLife_; }
    /// Runs a chain of steps that ends with this load of the match. An error is reported and ends
    /// the chain, not the match: `over` is called all the same.
    void run(Chain<> chain, Done over = {});

    /// Null without a match, as is matchData().
    Match* current() const { return match_.get(); }
    MatchData* matchData() const { return match_ ? state_.get() : nullptr; }
    std::string currentId() const;
    const std::string& currentVersion() const;
    const std::string& gameMode() const;
    bool isHeroMode() const;

    /// The player whose turn it is.
    std::string currentTurn() const;
    void setCurrentTurn(const std::string& userId);
    std::int32_t getPlayerSide(std::string_view userId) const;
    /// Empty for who is no player.
    std::string getCurrentOpponent(std::string_view userId) const;

    void addObject(const Piece& piece);
    void deleteObject(const Piece& piece);
    /// Dead or alive; false for a piece that has left.
    bool isOnBoard(const Piece& piece) const;
    /// Only a piece that is on the board.
    Piece getExistingCombatObject(std::string_view id) const;
    // Also a piece that has left it.
    Piece getCombatObject(std::string_view id) const;
    Piece getUnit(std::string_view id) const;
    Piece getBuilding(std::string_view id) const;
    /// The piece of the id, or the one at which the card was aimed if that had it.
    Piece getTargetFromAction(const SpellAction* action, std::string_view primaryTarget) const;

    // Lists of their own, since nearly every rule may add or remove pieces in its loop.
    Pieces getUnits() const { return boardUnits(); }
    Pieces getBuildings() const { return boardBuildings(); }
    /// Units, then buildings.
    Pieces getCombatObjects() const { return boardObjects(); }
    // The board's own lists, for who only looks, and often.
    const Pieces& boardUnits() const;
    const Pieces& boardBuildings() const;
    const Pieces& boardObjects() const;
    /// What was worked out from the board holds as long as this stays the same; null without one.
    const BoardChanges& boardChanges() const { return boardChanges_; }

    /// Throws when it is required that the user has a hand.
    std::vector<HandCard> getSpells(std::string_view userId, bool require = false) const;
    PlayerSpells* getPlayerSpells(std::string_view userId) const;
    PlayerDeck* getDeck(std::string_view userId) const;
    const std::vector<HandCard>* getStartingPicks(std::string_view owner) const;
    /// Without a name only the hand's count grows.
    HandCard addSpell(std::string_view userId, std::string_view cardName,
                      const PlayerSpell::Mods& mods = {}, bool dispatchUpdate = true);
    void removeSpell(std::string_view userId, const HandCard& card, bool dispatchUpdate = true);
    bool waitingForPicks() const;
    bool waitingToDisplayCards() const;
    // The result of a player's picks; a second one is ignored.
    void playerPickedStart(const json::object& message, const json::object* deck);
    void opponentPickedStart(const json::object& message, const json::object* deck,
                             const json::object* hand);

    std::vector<std::shared_ptr<ResourceInstance>> getResources(std::string_view userId) const;
    std::int32_t getGoldAmount(std::string_view owner) const;
    std::int32_t getTreasureAmount(std::string_view owner) const;

    std::string getOwnerColor(std::string_view owner) const;
    std::string getMapObjectColor(const Piece& piece) const;
    std::string getCastleNameOrNeutral(std::string_view owner) const;

    std::int32_t getActionOrdinal(std::string_view userId) const;
    void incrementActionOrdinal(std::string_view userId);
    void setActionOrdinal(std::string_view userId, std::int32_t value);

    /// While an attack resolves: the pieces whose last cards are already cast.
    std::optional<std::set<std::string, std::less<>>> castOnDeathHandled;

private:
    /// The user's first one, or null.
    const ResourceInstance* getPurse(std::string_view owner) const;
    void report(std::exception_ptr error);

    Inject<GenericIdService> ids_;
    std::shared_ptr<Match> match_;
    std::shared_ptr<MatchData> state_;
    BoardChanges boardChanges_;
    std::string guid_;
    platform::Lifetime matchLife_;
    BoardAnswer<Pieces> objects_;
};

}  // namespace quill
