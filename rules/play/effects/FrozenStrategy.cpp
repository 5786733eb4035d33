/*
 * Judges by effect names alone: one of four names is enough to freeze a piece, whatever the value
 * or stack of the effect, and a null piece isn't frozen.
 */
#include "rules/play/effects/FrozenStrategy.h"

#include <algorithm>
#include <array>

#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

bool FrozenStrategy::isFrozen(const Piece& piece) {
    return piece && isFrozenFromEffects(piece->getAllEffects());
}

bool FrozenStrategy::isFrozenFromEffects(const std::vector<std::string>& names) {
    constexpr std::array<std::string_view, 4> FREEZING = {"freeze", "freeze_alt", "freeze_next",
                                                          "permafreeze"};
    return std::ranges::find_first_of(names, FREEZING) != names.end();
}

}  // namespace quill
