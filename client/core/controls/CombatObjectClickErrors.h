#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/play/show/PlayerGameControlsEvent.h"

namespace quill {

class AttackDamageStrategy;
class AttackRangeStrategy;
class CanHealStrategy;
class CombatActionStrategy;
class GameTexts;
class HealRangeStrategy;

/// Says why a piece does nothing to another one.
class CombatObjectClickErrors {
public:
    /// Without a text when there is nothing to say.
    GameError get(const Piece& actor, const Piece& target) const;

private:
    /// The key of the text, and over whom it floats.
    struct Reason {
        std::string_view key;
        Piece piece;
    };
    Reason reasonOf(const Piece& actor, const Piece& target) const;
    Reason noAttack(const Piece& actor, const Piece& target) const;
    Reason noHeal(const Piece& actor, const Piece& target) const;

    Inject<CombatActionStrategy> actions_;
    Inject<AttackDamageStrategy> damage_;
    Inject<AttackRangeStrategy> range_;
    Inject<CanHealStrategy> support_;
    Inject<GameTexts> texts_;
    Inject<HealRangeStrategy> healRange_;
};

}  // namespace quill
