#pragma once

#include <map>
#include <memory>

#include "base/OrderedMap.h"
#include "base/ServerLoaded.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/pieces/BoardAnswer.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class PlayerDeck;
class PlayerSpells;
class ResourceInstance;

/// The state of a match: the board, what the players hold, and what the rules count.
class MatchData : public ServerLoaded {
public:
    using Hand = std::shared_ptr<PlayerSpells>;
    using Deck = std::shared_ptr<PlayerDeck>;
    using Purse = std::shared_ptr<ResourceInstance>;
    using Names = std::vector<std::string>;

    MatchData();
    MatchData(MatchData&&) = default;
    ~MatchData() override;

    void load(const json::object& data) override;
    /// Takes over the board part of a newer state of the same match.
    void update(const json::object& data);
    json::object save() const override;
    /// Another state that is the same and shares nothing with this one.
    std::shared_ptr<MatchData> clone() const;

    // The living and the dead, in the order of the board.
    const Pieces& getUnits() const { return units_.board; }
    const Pieces& getBuildings() const { return buildings_.board; }
    void addUnit(const Piece& unit) { add(unit, units_); }
    void addBuilding(const Piece& building) { add(building, buildings_); }
    // A removed piece stays known as a ghost.
    void removeUnit(const Piece& unit) { remove(unit, units_); }
    void removeBuilding(const Piece& building) { remove(building, buildings_); }
    /// Whether this very piece is on the board.
    bool objectExists(const Piece& piece) const;
    /// A piece on the board, else one that has left it, else null.
    Piece getCombatObjectOrGhost(std::string_view id) const;
    /// The count of all changes that can reach from one piece to another.
    const BoardChanges& boardChanges() const { return changes_; }
    void boardChanged() { ++changes_->pieces; }
    /// The pieces look up their definitions anew when the state comes to another content version.
    void useVersion(const std::string& version);

    const std::vector<Purse>& getResources() const { return purses_; }
    const std::vector<Hand>& getSpells() const { return hands_; }
    const std::vector<Deck>& getDecks() const { return decks_; }
    /// Cards offered for the starting hands, by player.
    const OrderedMap<std::vector<HandCard>>& getStartingPicks() const { return startingPicks_; }
    void clearStartingPicks(std::string_view user) { startingPicks_.erase(user); }
    /// Names that the server has drawn, by group; who uses one removes it from the front.
    OrderedMap<Names>& getSpecialCards() { return dealt().specialCards; }
    /// Removes the group's next name; empty when there is none.
    std::string takeSpecialCard(std::string_view group);

    // A hand that isn't in the state has a size all the same.
    std::int32_t getSpellHandCount(std::string_view user) const;
    void incrementHandCount(std::string_view user);
    void decrementHandCount(std::string_view user);
    void setHandCount(std::string_view user, std::int32_t count);
    std::int32_t getDeckCount(std::string_view user) const;
    // In place of all that the user had; null leaves them without.
    void updateHand(std::string_view user, const json::object* hand);
    void updateDeck(std::string_view user, const json::object* deck);

    // The number of a player's next message in the live protocol.
    std::int32_t getActionOrdinal(std::string_view user) const { return actionOrdinals_.get(user); }
    void incrementActionOrdinal(std::string_view user) { ++actionOrdinals_[user]; }
    void setActionOrdinal(std::string_view user, std::int32_t value) {
        actionOrdinals_[user] = value;
    }

    // Chance, as the server dealt it for each turn. Who uses an entry removes it.
    void loadRandomTargets(const json::value& list, std::int32_t forTurn);
    void loadRandomEnemyList(const json::value& list, std::int32_t forTurn);
    void loadRandomCardList(const json::value& list, std::int32_t forTurn);
    /// What a message of that turn brings: targets for its last cards, all else for the next turn.
    void loadChance(const json::object& message, std::int32_t ofTurn);
    Names& getRandomTargets() { return dealt().targets[turnCount]; }
    Names& getRandomEnemyList(std::int32_t forTurn) { return dealt().enemies[forTurn]; }
    /// Places in a hand, counted from 1.
    std::vector<std::int32_t>& getRandomCardList(std::int32_t forTurn) {
        return dealt().cards[forTurn];
    }

    void trackSacrifice(std::string_view owner);
    bool hasSacrificeRecord(std::string_view owner, std::int32_t forTurn) const;

    /// -1 when it isn't known.
    std::int32_t getDeckRank(std::string_view owner) const;
    /// Completes the interface; nobody calls it at present.
    std::string getDeckId(std::string_view owner) const;

    /// What both clients and the server must agree on at the end of a turn.
    json::array getRemoteValidationState() const;

    std::string id;  // of the match
    std::string side1;
    std::string side2;
    std::string turn;  // whose turn it is
    std::int32_t turnCount = 0;
    std::string map;
    std::string player1_color, player2_color;
    std::string player1_castle, player2_castle;
    std::int32_t player1_draw = 0, player2_draw = 0;  // 120 points are a card
    std::int32_t player1_maxGold = 0, player2_maxGold = 0;
    bool player1_noDeck = false, player2_noDeck = false;
    std::int32_t summonId = 0;  // the last id given to a new piece
    std::int32_t turnExpiresIn = 0;
    bool v2BeginGameRequired = false;  // the first turn has yet to begin

protected:
    void fields(Fields& field) override;

private:
    /// It still shares the pieces and what the players hold.
    MatchData(const MatchData&) = default;

    struct Kind {
        Pieces board;
        Pieces ghosts;
    };
    void add(const Piece& piece, Kind& kind);
    /// Takes a copy, as the caller may have the piece from the very list that loses it.
    void remove(Piece piece, Kind& kind);
    template <class Kind>
    void loadPieces(const json::value& list, Pieces& pieces);
    void loadBoard(const json::object& data);
    void loadCounts(const json::object& data);
    void forgetPastChance();

    /// What the server has dealt, by turn or group. Copies of a board share these long lists until
    /// one of them uses an entry.
    struct Dealt {
        std::map<std::int32_t, Names> targets, enemies;
        std::map<std::int32_t, std::vector<std::int32_t>> cards;
        OrderedMap<Names> specialCards;
    };
    Dealt& dealt();

    Kind units_, buildings_;
    BoardChanges changes_ = std::make_shared<BoardCounts>();
    std::string version_;
    std::vector<Purse> purses_;
    std::vector<Hand> hands_;
    std::vector<Deck> decks_;
    OrderedMap<std::vector<HandCard>> startingPicks_;
    OrderedMap<std::int32_t> handCounts_;
    OrderedMap<std::int32_t> actionOrdinals_;
    OrderedMap<std::vector<std::int32_t>> sacrifices_;  // turns, by player
    std::shared_ptr<Dealt> dealt_ = std::make_shared<Dealt>();
    struct UserInfo {
        std::string deckId;
        std::int32_t deckRank = -1;
    };
    OrderedMap<UserInfo> userInfo_;
};

}  // namespace quill
