#pragma once

#include <sstream>
#include <string>

#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace test {

/// Lays effects on the piece, written as "kind value kind value".
inline void lay(const quill::Piece& piece, const std::string& effects) {
    std::istringstream list(effects);
    for (std::string kind, value; list >> kind >> value;) {
        quill::Effect effect;
        effect.load({{"name", kind}, {"effect", {kind}}, {"value", {value}}, {"duration", {9}}});
        piece->addEffect(&effect, 1);
    }
}

}  // namespace test
