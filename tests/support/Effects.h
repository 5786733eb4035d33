#pragma once

#include <sstream>
#include <string>

#include "core/game/gameplay/effects/Effect.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"

namespace test {

/// Lays effects on the piece, written as "kind value kind value".
inline void lay(const client::Piece& piece, const std::string& effects) {
    std::istringstream list(effects);
    for (std::string kind, value; list >> kind >> value;) {
        client::Effect effect;
        effect.load({{"name", kind}, {"effect", {kind}}, {"value", {value}}, {"duration", {9}}});
        piece->addEffect(&effect, 1);
    }
}

}  // namespace test
