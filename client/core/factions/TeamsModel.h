#pragma once

#include "base/ServerLoaded.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

/// A faction of cards: one row of the content table "Team".
class Team : public ServerLoaded {
public:
    std::string name;
    bool active = false;
    std::int32_t ordinal = 0;

protected:
    void fields(Fields& field) override;
};

/// The factions of every content version.
class TeamsModel : public CMSTableModel<Team> {
public:
    /// The active factions, by ordinal.
    std::vector<const Team*> all(std::string_view version);

protected:
    std::string_view key() const override { return "Team"; }
};

}  // namespace quill
