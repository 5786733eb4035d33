#include "rules/state/actions/DamageGroup.h"

#include <algorithm>

#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

void DamageGroup::add(const Piece& piece, std::int32_t damage) {
    const auto found = std::ranges::find(entries_, piece, &DamageInstance::piece);
    if (found == entries_.end()) {
        entries_.push_back({piece, damage, piece->health(), piece->armor});
    } else {
        found->damage += damage;
    }
}

std::vector<DamageInstance> DamageGroup::all(bool ignoreValue) const {
    std::vector<DamageInstance> entries = entries_;
    if (!ignoreValue) {
        std::erase_if(entries, [](const DamageInstance& entry) { return entry.damage == 0; });
    }
    return entries;
}

Pieces DamageGroup::pieces(bool ignoreValue) const {
    Pieces pieces;
    for (const DamageInstance& entry : all(ignoreValue)) pieces.push_back(entry.piece);
    return pieces;
}

std::int32_t DamageGroup::qualifyingLength() const {
    return static_cast<std::int32_t>(std::ranges::count_if(
        entries_, [](const DamageInstance& entry) { return entry.damage != 0; }));
}

void DamageGroup::update(const Piece& piece, std::int32_t damage) {
    const auto found = std::ranges::find(entries_, piece, &DamageInstance::piece);
    if (found != entries_.end()) found->damage = damage;
}

void DamageGroup::remove(const Piece& piece) {
    std::erase_if(entries_, [&](const DamageInstance& entry) { return entry.piece == piece; });
}

}  // namespace quill
