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

/// What they bring.
class TournamentPrizesModel : public CMSTableModel<TournamentPrize> {
public:
    /// The prizes of one kind, from no win on.
    std::vector<const TournamentPrize*> of(std::string_view mode, std::string_view version);

protected:
    std::string_view key() const override { return "TournamentPrize"; }
};

}  // namespace quill
