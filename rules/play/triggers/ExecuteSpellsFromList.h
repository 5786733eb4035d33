#pragma once

#include <string>
#include <vector>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class ActivateEventSpells;

/// Casts the cards of a list at one target.
class ExecuteSpellsFromList {
public:
    Chain<> execute(std::string owner, Piece target, std::vector<std::string> cards);

private:
    Inject<ActivateEventSpells> casts_;
};

}  // namespace quill
