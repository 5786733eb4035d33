#pragma once

#include <string>
#include <string_view>

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"

namespace client {

class CombatObjectModel;
class ICombatObject;

/// Under which name the pictures and sounds of a piece are found.
class GraphicSourceStrategy {
public:
    static const std::string& getForCombatObject(const ICombatObject& definition);
    /// The name itself when no piece has it.
    std::string getByName(std::string_view name, std::string_view version) const;
    std::string getForInstance(const Piece& piece) const;

private:
    Inject<CombatObjectModel> definitions_;
};

}  // namespace client
