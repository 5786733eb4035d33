#pragma once

#include <string>
#include <vector>

#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/util/Chain.h"

namespace client {

/// Casts the cards of a list at one target.
class ExecuteSpellsFromList {
public:
    Chain<> execute(std::string owner, Piece target, std::vector<std::string> cards);
};

}  // namespace client
