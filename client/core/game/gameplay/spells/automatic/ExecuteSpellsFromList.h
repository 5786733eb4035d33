#pragma once

#include <string>
#include <vector>

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/injector/Inject.h"
#include "framework/util/Chain.h"

namespace client {

class ActivateEventSpells;

/// Casts the cards of a list at one target.
class ExecuteSpellsFromList {
public:
    Chain<> execute(std::string owner, Piece target, std::vector<std::string> cards);

private:
    Inject<ActivateEventSpells> casts_;
};

}  // namespace client
