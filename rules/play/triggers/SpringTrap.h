#pragma once

#include <string>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ExecuteSpellsFromList;
class PlayerEffectsProvider;

/// Casts the traps that lie hidden on a player's castle. Each springs once.
class SpringTrap {
public:
    /// `kind` says what they wait for, such as "trapOnUnitAttacked".
    Chain<> execute(std::string owner, std::string kind, Piece target);

private:
    Inject<ExecuteSpellsFromList> casts_;
    Inject<PlayerEffectsProvider> effects_;
};

}  // namespace quill
