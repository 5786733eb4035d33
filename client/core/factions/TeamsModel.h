#pragma once

#include "base/Listed.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

/// A faction of cards: one row of the content table "Team".
class Team : public Listed<Team> {
public:
    std::string name;
    bool active = false;
    std::int32_t ordinal = 0;
};
BOOST_DESCRIBE_STRUCT(Team, (), (name, active, ordinal))

/// The factions of every content version.
class TeamsModel : public CMSTableModel<Team, "Team"> {
public:
    /// The active factions, by ordinal.
    std::vector<const Team*> all(std::string_view version);
};

}  // namespace quill
