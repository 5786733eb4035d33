#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatObjectModel;
class ICombatObject;
class ObjectAnimationRepository;

/// Under which name the look of a piece is found.
class GraphicSourceStrategy {
public:
    static const std::string& getForCombatObject(const ICombatObject& definition);
    /// The name itself when no piece has it.
    std::string getByName(std::string_view name) const;
    std::string getForInstance(const Piece& piece) const;
    /// What is drawn over the foil copy of the piece.
    std::string getFoilEffectByName(std::string_view name) const;

private:
    Inject<CombatObjectModel> definitions_;
    Inject<ObjectAnimationRepository> animations_;
};

}  // namespace quill
