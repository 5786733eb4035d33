#pragma once

#include <string>

#include "core/game/gameplay/spells/handlers/BaseSpellHandler.h"

namespace client {

class AttributeProvider;
class ChangeHealth;
class EffectsManager;
class FigureMotion;
class GameConfig;

/// Gives pieces to another player, for good or until the next turn begins.
class MindControlSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    void mindControl(const Piece& piece, const std::string& newOwner, bool isForGood) const;
    Chain<> remakeFigures(Pieces pieces);
    /// Units may have lived by a building that is the enemy's now.
    void maxHealthConstrain(const Pieces& taken);

    Inject<AttributeProvider> attributes_;
    Inject<ChangeHealth> health_;
    Inject<EffectsManager> manager_;
    Inject<FigureMotion> figures_;
    Inject<GameConfig> config_;
};

}  // namespace client
