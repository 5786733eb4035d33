#pragma once

#include "economy/TournamentMode.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

/// The kinds of tournaments of every content version.
class TournamentModesModel : public CMSTableModel<TournamentMode> {
public:
    /// Null for no name, whatever the version.
    const TournamentMode* get(std::string_view name, std::string_view version) {
        return name.empty() ? nullptr : CMSTableModel::get(name, version);
    }

protected:
    std::string_view key() const override { return "TournamentMode"; }
};

}  // namespace quill
