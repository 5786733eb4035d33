#pragma once

#include "client/core/factions/Team.h"
#include "rules/content/CMSTableModel.h"

namespace quill {

/// The factions of every content version.
class TeamsModel : public CMSTableModel<Team> {
public:
    /// The active factions, by ordinal.
    std::vector<const Team*> all(std::string_view version);

protected:
    std::string_view key() const override { return "Team"; }
};

}  // namespace quill
