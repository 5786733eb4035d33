/*
 * Looks up modes by name and picks those on offer, keeping the order that byOrdinal gives.
 */
#include "rules/state/content/GameModesModel.h"

#include "rules/state/outside/RuleSwitches.h"

namespace quill {

INJECTABLE(GameModesModel)

const GameMode* GameModesModel::get(std::string_view name, std::string_view version) {
    return name.empty() ? nullptr : CMSTableModel::get(name, version);
}

std::vector<const GameMode*> GameModesModel::all(std::string_view version) {
    std::vector<const GameMode*> offered;
    for (const GameMode* mode : byOrdinal(version)) {
        // An inactive mode stays out even in beta; beta only replaces the need for live.
        if (mode->active && (mode->live || switches_->beta)) offered.push_back(mode);
    }
    return offered;
}

}  // namespace quill
