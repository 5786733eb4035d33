#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Listed.h"
#include "base/TextMap.h"
#include "economy/TournamentMode.h"

namespace server {

/// Some days on which tournaments of one kind are held: a row of the content table
/// "TournamentEvent".
class TournamentEvent : public quill::Listed<TournamentEvent> {
public:
    void load(const json::object& row) override;

    /// For whoever has won so many matches in it; in the form that Prizes pays.
    std::string reward() const;

    std::string name;
    std::string starts;
    std::string ends;
    std::string tournamentMode;
    std::int32_t gamesNeededForReward = 0;
    std::string castleReward;
    std::string cardReward;
    std::string packReward;

    // Seconds since 1970.
    std::uint32_t startsTime = 0;
    std::uint32_t endsTime = 0;
};
BOOST_DESCRIBE_STRUCT(TournamentEvent, (),
                      (name, starts, ends, tournamentMode, gamesNeededForReward, castleReward,
                       cardReward, packReward))

/// The tournaments of a content version: when they are held, how they go, what they bring.
class TournamentTable {
public:
    explicit TournamentTable(const json::object& tables);

    /// The one that is held at the time, or else the next one; null when there is none.
    const TournamentEvent* eventAt(double now) const;
    // Null for an unknown name.
    const TournamentEvent* event(std::string_view name) const;
    const quill::TournamentMode* mode(std::string_view name) const;
    /// With so many wins a run is over.
    std::int32_t mostWins(std::string_view mode) const;
    const std::vector<std::string>& prize(std::string_view mode, std::int32_t wins) const;

private:
    std::vector<TournamentEvent> events_;  // by their end
    quill::TextMap<quill::TournamentMode> modes_;
    quill::TextMap<std::vector<std::vector<std::string>>> prizes_;  // by mode, then by wins
};

}  // namespace server
