#pragma once

#include "rules/state/content/CMSTableModel.h"
#include "rules/state/content/GameMode.h"

namespace quill {

struct RuleSwitches;

/// The game modes of every content version.
class GameModesModel : public CMSTableModel<GameMode, "GameMode"> {
public:
    /// None for no name, whatever the version.
    const GameMode* get(std::string_view name, std::string_view version);
    /// The modes on offer, by ordinal.
    std::vector<const GameMode*> all(std::string_view version);

private:
    Inject<RuleSwitches> switches_;
};

}  // namespace quill
