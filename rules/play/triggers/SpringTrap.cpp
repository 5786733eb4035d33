#include "rules/play/triggers/SpringTrap.h"

#include "rules/play/effects/PlayerEffectsProvider.h"
#include "rules/play/triggers/ActivateEventSpells.h"

namespace quill {

INJECTABLE(SpringTrap)

Chain<> SpringTrap::execute(std::string owner, std::string kind, Piece target) {
    const auto traps = effects_->getEffectsWithStringValuesFromBase(owner, kind);
    // What they do may set off others of the kind.
    effects_->clearBaseEffect(owner, kind);
    co_await casts_->execute(owner, target, traps);
}

}  // namespace quill
