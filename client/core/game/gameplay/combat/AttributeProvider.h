#pragma once

#include <cstdint>
#include <string_view>

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

class CombatActionModel;
class CombatObjectModel;
class EffectsProvider;
class GameConfig;
class ICombatObject;
class MatchModel;
class PlayerEffectsProvider;
class PlayerSpell;
class Unit;

/// What a piece can do now, with everything that effects add to its definition. The rules ask here
/// and never the definition. The names with `Display` are for the numbers on the screen only.
class AttributeProvider {
public:
    std::int32_t range(const Piece& piece) const;
    std::int32_t rangeDisplay(const Piece& piece) const;
    std::int32_t nextTurnRange(const Piece& piece) const;
    std::int32_t minRange(const Piece& piece) const;

    std::int32_t baseMovement(const ICombatObject& definition) const;
    std::int32_t movement(const Piece& piece) const;
    std::int32_t movementDisplay(const Piece& piece) const;
    std::int32_t nextTurnMovement(const Piece& piece) const;

    /// Actions, and moves, that the piece has in a turn.
    std::int32_t attackCount(const Piece& piece) const;
    std::int32_t movementCount(const Piece& piece) const;
    std::int32_t nextTurnMoveCount(const Piece& piece) const;

    std::int32_t armor(const Piece& piece) const;
    std::int32_t resist(const Piece& piece) const;
    std::int32_t maxHealth(const Piece& piece) const;
    std::int32_t maxArmor(const Piece& piece) const;
    std::int32_t attackDamage(const Piece& piece) const;
    std::int32_t attackDisplay(const Piece& piece) const { return attackDamage(piece); }

    /// Of the piece that the card in the hand will place.
    std::int32_t cardHp(const ICombatObject& definition, const PlayerSpell& card) const;
    std::int32_t cardAttack(const ICombatObject& definition, const PlayerSpell& card) const;

private:
    std::int32_t movementCap(const Piece& piece) const;
    bool hasRampage(const Piece& piece) const;

    Inject<CombatActionModel> actions_;
    Inject<CombatObjectModel> definitions_;
    Inject<EffectsProvider> effects_;
    Inject<GameConfig> config_;
    Inject<MatchModel> match_;
    Inject<PlayerEffectsProvider> playerEffects_;
};

}  // namespace client
