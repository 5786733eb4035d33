#pragma once

#include "rules/play/spells/BaseSpellHandler.h"

namespace quill {

class ModifySpellModel;

/// Lets the caster's next unit card put its unit where the target stands.
class ModifySpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    Inject<ModifySpellModel> turn_;
};

}  // namespace quill
