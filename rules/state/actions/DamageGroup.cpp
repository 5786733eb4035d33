#include "rules/state/actions/DamageGroup.h"

#include <algorithm>

#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

void DamageGroup::add(const Piece& piece, std::int32_t damage) {
    const auto found = std::ranges::find(entries_, piece->id(), &DamageInstance::id);
    if (found == entries_.end()) {
        entries_.push_back({piece->id(), damage, piece->health(), piece->armor});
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

std::int32_t DamageGroup::qualifyingLength() const {
    return static_cast<std::int32_t>(std::ranges::count_if(
        entries_, [](const DamageInstance& entry) { return entry.damage != 0; }));
}

void DamageGroup::update(std::string_view id, std::int32_t damage) {
    const auto found = std::ranges::find(entries_, id, &DamageInstance::id);
    if (found != entries_.end()) found->damage = damage;
}

void DamageGroup::remove(std::string_view id) {
    std::erase_if(entries_, [&](const DamageInstance& entry) { return entry.id == id; });
}

}  // namespace quill
