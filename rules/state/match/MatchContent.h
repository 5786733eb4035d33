#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatObjectModel;
class Effect;
class EffectsModel;
class GameConfig;
class GameMode;
class GameModesModel;
class GameTexts;
class GetCardInfo;
class ICombatObject;
class MatchModel;
class Spell;
class SpellComponent;
class SpellModel;
class Unit;

/// The content with which the match is played: what there is of that name, or null.
class MatchContent {
public:
    const Spell* card(std::string_view name) const;
    const SpellComponent* component(std::string_view name) const;
    const Effect* effect(std::string_view name) const;
    const GameMode* mode() const;
    const ICombatObject* definition(std::string_view name) const;
    const Unit* unit(std::string_view name) const;

    /// What is fixed about a piece: nothing at all when the content doesn't know it.
    const ICombatObject& definition(const Piece& piece) const;
    /// Null for what is no unit.
    const Unit* unit(const Piece& piece) const;
    bool isOfType(const Piece& piece, std::string_view creatureType) const;

    /// What the component puts on the board or gives, when that card is cast.
    std::string valueOf(const SpellComponent& component, std::string_view card) const;
    std::string text(std::string_view key) const;

    // The rules that are numbers and switches.
    std::int32_t number(std::string_view key) const;
    bool flag(std::string_view key) const;
    bool mayLieOnBuildings(std::string_view effect) const;

    /// For who asks a table that only the screen needs.
    const std::string& version() const;

private:
    Inject<CombatObjectModel> pieces_;
    Inject<EffectsModel> effects_;
    Inject<GameConfig> config_;
    Inject<GameModesModel> modes_;
    Inject<GameTexts> texts_;
    Inject<GetCardInfo> cardInfo_;
    Inject<MatchModel> match_;
    Inject<SpellModel> cards_;
};

}  // namespace quill
