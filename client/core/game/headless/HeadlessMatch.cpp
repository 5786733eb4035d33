/*
 * Runs a match without a screen, on an injector, clock, tweener and random source of its own. The
 * constructor prepares content and rules, load puts a match on the board, and settle plays out
 * whatever the tweener still has planned.
 */
#include "core/game/headless/HeadlessMatch.h"

#include "core/cms/CMSModel.h"
#include "core/game/gameplay/map_objects/ChangeCombatObjects.h"
#include "core/game/headless/StartRules.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchDataSet.h"
#include "core/game/match/MatchModel.h"
#include "core/game/outside/Seat.h"

namespace client {

HeadlessMatch::HeadlessMatch(const std::string& version, std::shared_ptr<const Content> content,
                             const std::function<void(Injector&)>& furnish) {
    // These must be mapped before the first get, so that objects built by the injector share this
    // match's own time and chance.
    injector.mapInstance(clock);
    injector.mapInstance(tweener);
    injector.mapInstance(random);
    get<CMSModel>().set(version, std::move(content));
    // Comes before startRules, so that the rules are built with whatever the caller has mapped.
    if (furnish) furnish(injector);
    startRules(injector);
}

HeadlessMatch::~HeadlessMatch() = default;

void HeadlessMatch::load(const json::object& record, const json::object& state,
                         std::shared_ptr<const json::object> support) {
    const auto match = std::make_shared<Match>();
    match->load(record);
    const auto data = std::make_shared<MatchData>();
    data->load(state);
    // setData takes the id from the match again and returns the set, which lets the support
    // context be attached in the same statement.
    MatchDataSet set(match->id);
    set.setData(match, data).supportContext = std::move(support);
    get<ChangeCombatObjects>().loadNewMatch(set);
}

void HeadlessMatch::sit(const std::string& player) { get<Seat>().player = player; }

// Jumps from one planned moment to the next without waiting. The tweener is asked again after each
// jump, so this returns once it has nothing planned.
void HeadlessMatch::settle() {
    while (const auto next = tweener.next()) tweener.advance(*next);
}

// Dereferences without a test, so a match must have been loaded first.
MatchData& HeadlessMatch::state() { return *match().matchData(); }

}  // namespace client
