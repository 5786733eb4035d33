#pragma once

#include "base/ServerLoaded.h"
#include "rules/content/CMSTableModel.h"

namespace quill {

/// A kind of tournament: a row of the content table "TournamentMode".
class TournamentMode : public ServerLoaded {
public:
    std::string name;
    std::string deckType;
    std::string gameMode;  // of its matches
    std::string factionsMode;
    std::int32_t cpPrice = 0;  // in card points
    std::int32_t bpPrice = 0;  // in hard currency
    std::int32_t elimination = 0;
    bool noFreeEntry = false;

protected:
    void fields(Fields& field) override;
};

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
