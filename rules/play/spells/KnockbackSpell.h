/*
 * Pushes the pieces that a component reaches, except immune ones, by a number of tiles; the
 * direction must be known before the targets, since it decides their order.
 */
#pragma once

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class EffectsProvider;
class PushPiece;

/// Pushes pieces some tiles away.
class KnockbackSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Tile directionOf(const SpellAction& action, const SpellComponent& component) const;
    Pieces findTargets(SpellAction& action, const SpellComponent& component, Tile direction) const;

    Inject<EffectsProvider> effects_;
    Inject<PushPiece> push_;
};

}  // namespace quill
