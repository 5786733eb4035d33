#pragma once

#include <cstdint>
#include <string_view>

#include "rules/play/effects/EffectsProvider.h"

namespace quill {

class CardCost;
class CombatActionModel;
class ICombatObject;
class MatchContent;
class MatchModel;
class PlayerEffectsProvider;
class PlayerSpell;
class Spell;

/// What a piece can do now, with everything that effects add to its definition, and what a card
/// costs now. The rules ask here and never the definition. Names with `Display` are for numbers on
/// the screen only.
class AttributeProvider {
public:
    /// `card` is the one in the hand, with what other cards did to it, or null.
    std::int32_t cost(const Spell& spell, const PlayerSpell* card, std::string_view owner) const;
    // Of the piece that the card in the hand will place.
    std::int32_t cardHp(const ICombatObject& definition, const PlayerSpell& card) const;
    std::int32_t cardAttack(const ICombatObject& definition, const PlayerSpell& card) const;

    std::int32_t range(const Piece& piece) const;
    std::int32_t nextTurnRange(const Piece& piece) const;
    std::int32_t minRange(const Piece& piece) const;

    std::int32_t baseMovement(const ICombatObject& definition) const;
    std::int32_t movement(const Piece& piece) const;
    std::int32_t nextTurnMovement(const Piece& piece) const;

    /// Whether it has to wait for its next turn before it can attack or heal.
    bool hasJustArrived(const Piece& piece) const;
    // Actions and moves in a turn.
    std::int32_t attackCount(const Piece& piece) const;
    std::int32_t movementCount(const Piece& piece) const;
    std::int32_t nextTurnMoveCount(const Piece& piece) const;

    std::int32_t armor(const Piece& piece) const;
    std::int32_t resist(const Piece& piece) const;
    std::int32_t maxHealth(const Piece& piece) const;
    std::int32_t maxArmor(const Piece& piece) const;
    std::int32_t attackDamage(const Piece& piece) const;
    std::int32_t attackDisplay(const Piece& piece) const { return attackDamage(piece); }

private:
    using Attribute = std::int32_t ICombatObject::*;

    std::int32_t base(const Piece& piece, Attribute attribute) const;
    /// The definition's value and the effects of the kind; as it will be next turn, or as it is.
    std::int32_t value(const Piece& piece, Attribute attribute, std::string_view kind,
                       EffectFilter filter = EffectFilter::ALL) const;
    std::int32_t nextTurnValue(const Piece& piece, Attribute attribute,
                               std::string_view kind) const;
    std::int32_t multiplied(std::int32_t value, const Piece& piece, std::string_view kind) const;
    /// One more action and move for a piece that has acted.
    std::int32_t rampage(const Piece& piece) const;
    std::int32_t capped(std::int32_t movement, const Piece& piece) const;

    Inject<CardCost> cost_;
    Inject<CombatActionModel> actions_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<PlayerEffectsProvider> playerEffects_;
};

}  // namespace quill
