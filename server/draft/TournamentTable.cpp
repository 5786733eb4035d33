/*
 * Turns the content's rows into lookups for events, modes and prizes. The constructor sorts and
 * fills them once, and the other methods only read, with null, 0 or an empty list for what isn't
 * there.
 */
#include "server/draft/TournamentTable.h"

#include <algorithm>

#include "base/Dates.h"
#include "server/content/TableRows.h"

namespace server {

// The dates are read once here, so that eventAt() can compare plain numbers.
void TournamentEvent::load(const json::object& row) {
    ServerLoaded::load(row);
    startsTime = quill::readContentDate(starts);
    endsTime = quill::readContentDate(ends);
}

// A castle goes before a pack, and a pack before cards.
std::string TournamentEvent::reward() const {
    if (!castleReward.empty()) return "castleEarned," + castleReward;
    return packReward.empty() ? "cards," + cardReward : "pack," + packReward;
}

TournamentTable::TournamentTable(const json::object& tables)
    : events_(loadRows<TournamentEvent>(tables, "TournamentEvent")) {
    // eventAt() relies on this order: the first event that hasn't ended is the one that ends
    // soonest.
    std::ranges::stable_sort(events_, {}, &TournamentEvent::endsTime);
    for (const auto& mode : loadRows<quill::TournamentMode>(tables, "TournamentMode")) {
        modes_[mode.name] = mode;
    }
    for (const auto& prize : loadRows<quill::TournamentPrize>(tables, "TournamentPrize")) {
        auto& prizes = prizes_[prize.mode];
        const auto wins = std::size_t(prize.wins);
        // The index is the number of wins. Rows for 0 and 3 wins make a list of 4, with empty
        // prizes at 1 and 2.
        prizes.resize(std::max(prizes.size(), wins + 1));
        prizes[wins] = prize.reward;
    }
}

const TournamentEvent* TournamentTable::eventAt(double now) const {
    const auto found = std::ranges::find_if(
        events_, [now](const TournamentEvent& event) { return now < event.endsTime; });
    return found == events_.end() ? nullptr : &*found;
}

const TournamentEvent* TournamentTable::event(std::string_view name) const {
    const auto found = std::ranges::find(events_, name, &TournamentEvent::name);
    return found == events_.end() ? nullptr : &*found;
}

const quill::TournamentMode* TournamentTable::mode(std::string_view name) const {
    const auto found = modes_.find(name);
    return found == modes_.end() ? nullptr : &found->second;
}

std::int32_t TournamentTable::mostWins(std::string_view mode) const {
    const auto found = prizes_.find(mode);
    // The list has an entry for 0 wins too, so 4 entries mean 3 wins at most.
    return found == prizes_.end() ? 0 : std::int32_t(found->second.size()) - 1;
}

const std::vector<std::string>& TournamentTable::prize(std::string_view mode,
                                                       std::int32_t wins) const {
    static const std::vector<std::string> NONE;
    const auto found = prizes_.find(mode);
    if (found == prizes_.end()) return NONE;
    // If prizes go up to 3 wins, a run with 5 gets the one for 3.
    return found->second[std::size_t(std::clamp(wins, 0, mostWins(mode)))];
}

}  // namespace server
