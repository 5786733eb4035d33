#pragma once

#include <cstdint>
#include <string_view>

#include "base/Inject.h"

namespace quill {

class GameConfig;
class GameMode;
class GameModesModel;
class MatchModel;
class Spell;
class SpellComponent;
class SpellModel;
class Unit;
class UnitModel;

/// The content with which the match is played: what there is of that name, or null.
class MatchContent {
public:
    const Spell* card(std::string_view name) const;
    const SpellComponent* component(std::string_view name) const;
    const GameMode* mode() const;
    const Unit* unit(std::string_view name) const;
    // The rules that are numbers and switches.
    std::int32_t number(std::string_view key) const;
    bool flag(std::string_view key) const;

private:
    Inject<GameConfig> config_;
    Inject<GameModesModel> modes_;
    Inject<MatchModel> match_;
    Inject<SpellModel> cards_;
    Inject<UnitModel> units_;
};

}  // namespace quill
