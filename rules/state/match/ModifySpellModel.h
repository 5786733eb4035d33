#pragma once

#include <optional>
#include <string_view>

#include "base/BusListener.h"
#include "base/OrderedMap.h"
#include "platform/data/JsonFwd.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatObjectModel;
class MatchContent;
class MatchModel;

/// What happened in this turn, for the cards that ask.
class ModifySpellModel : public BusListener {
public:
    /// The piece's tile is where the owner's next unit card comes to the board.
    void setReplacementTech(std::string_view owner, const Piece& piece);
    std::optional<Tile> getReplacementPoint(std::string_view owner) const;
    bool getHasReplacementPoint(std::string_view owner) const;
    void clearReplacementPt(std::string_view owner);

    /// Counts the pieces among the dead that belong to the player whose turn it is and cost gold.
    void trackDeath(const Pieces& dead);
    std::int32_t getDeathCountForCurrentPlayer() const { return unitsDiedForPlayer_; }
    void trackAttack(std::int32_t damage) { previousAttackDamage_ = damage; }
    std::int32_t getPreviousAttackDamage() const { return previousAttackDamage_; }

    void turnReset();
    /// Takes over what the server knows of a turn that is under way.
    void loadFromContext(const json::object& context);
    void saveToContext(json::object& context) const;

private:
    bool costsGold(const Piece& piece) const;

    Inject<CombatObjectModel> definitions_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    OrderedMap<Tile> replacementPoints_;  // by player
    std::int32_t unitsDiedForPlayer_ = 0;
    std::int32_t previousAttackDamage_ = 0;
};

}  // namespace quill
