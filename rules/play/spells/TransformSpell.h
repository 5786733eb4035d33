#pragma once

#include <string>

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class AttributeProvider;
class ChangeCombatObjects;
class EffectsManager;
class FigureMotion;

/// Turns pieces into another unit. They keep their place, their owner and their effects.
class TransformSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    /// Empty when the server has dealt no more names.
    std::string takeName(const SpellComponent& component) const;
    /// So that nobody is invisible for a moment.
    Chain<> preload(std::string unitName, Pieces pieces);
    void transform(const Piece& piece, const std::string& unitName);
    void keepAlive(const Piece& piece);

    Inject<AttributeProvider> attributes_;
    Inject<ChangeCombatObjects> board_;
    Inject<EffectsManager> manager_;
    Inject<FigureMotion> figures_;
};

}  // namespace quill
