#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class MatchContent;
class MatchModel;
class SpellComponent;

/// How much a component of a card does: a number, or a formula like "friendly_unit_count|1|2" whose
/// result depends on the board.
class SpellBaseDamageStrategy {
public:
    /// `primaryTarget` may be none. Throws when the component has no value.
    std::int32_t getFullActiveValue(std::string_view owner, const SpellComponent& component,
                                    const Piece& primaryTarget) const;

    /// How many living units of the creature type an owner has, or without one all have together.
    std::int32_t countOfType(std::string_view creatureType, std::string_view owner = {}) const;

private:
    /// What a formula knows: its texts, of which the first is its name, and on whose account.
    struct Terms {
        std::int32_t number(std::size_t place) const;
        const std::string& text(std::size_t place) const;

        std::vector<std::string> parts;
        std::string_view owner;
        const Piece& target;
    };
    struct Formula {
        std::string_view name;
        char separator;
        std::int32_t (SpellBaseDamageStrategy::*compute)(const Terms& terms) const;
    };
    static const Formula FORMULAS[];

    std::int32_t byType(const Terms& terms) const;
    std::int32_t friendlyUnits(const Terms& terms) const;
    std::int32_t enemyUnits(const Terms& terms) const;
    std::int32_t adjacentFriends(const Terms& terms) const;
    std::int32_t ownUnitsOfType(const Terms& terms) const;
    std::int32_t allUnitsOfType(const Terms& terms) const;
    std::int32_t ifHasUnitName(const Terms& terms) const;
    std::int32_t ifHasUnitType(const Terms& terms) const;

    std::int32_t countLiving(const std::function<bool(const Piece&)>& counts) const;

    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill
