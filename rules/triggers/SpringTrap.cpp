#include "rules/triggers/SpringTrap.h"

#include "rules/effects/PlayerEffectsProvider.h"
#include "rules/triggers/ExecuteSpellsFromList.h"

namespace quill {

INJECTABLE(SpringTrap)

Chain<> SpringTrap::execute(std::string owner, std::string kind, Piece target) {
    const auto traps = effects_->getEffectsWithStringValuesFromBase(owner, kind);
    // What they do may set off others of the kind.
    effects_->clearBaseEffect(owner, kind);
    co_await casts_->execute(owner, target, traps);
}

}  // namespace quill
