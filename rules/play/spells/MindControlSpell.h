#pragma once

#include <string>

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class AttackSyncWhenBuildingDestroyed;
class EffectsManager;
class FigureMotion;

/// Gives pieces to another player, for good or until the next turn begins.
class MindControlSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    void mindControl(const Piece& piece, const std::string& newOwner, bool isForGood) const;
    Chain<> remakeFigures(Pieces pieces);

    Inject<AttackSyncWhenBuildingDestroyed> auras_;
    Inject<EffectsManager> manager_;
    Inject<FigureMotion> figures_;
};

}  // namespace quill
