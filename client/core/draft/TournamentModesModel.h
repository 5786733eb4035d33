#pragma once

#include "economy/TournamentMode.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

class TournamentEventsModel;

/// The kinds of tournaments of every content version.
class TournamentModesModel : public CMSTableModel<TournamentMode, "TournamentMode"> {
public:
    /// Null for no name, whatever the version.
    const TournamentMode* get(std::string_view name, std::string_view version) {
        return name.empty() ? nullptr : CMSTableModel::get(name, version);
    }
    /// The kind of the present event; null for one of no kind.
    const TournamentMode* current(std::string_view version);

private:
    Inject<TournamentEventsModel> events_;
};

/// What they bring.
class TournamentPrizesModel : public CMSTableModel<TournamentPrize, "TournamentPrize"> {
public:
    /// The prizes of one kind, from no win on.
    std::vector<const TournamentPrize*> of(std::string_view mode, std::string_view version);
};

}  // namespace quill
