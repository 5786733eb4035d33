#pragma once

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class EffectsManager;

/// Takes one effect off pieces, or all of them.
class RemoveEffectSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    void strip(const Piece& piece, const std::string& effectName);

    Inject<EffectsManager> manager_;
};

}  // namespace quill
