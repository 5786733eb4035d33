/*
 * Offers what a player does around tournaments as a table of names and functions. A function
 * returns true when it has begun something, and false when there is nothing to do. What has to
 * wait for answers or pauses goes through run as a chain. The functions keep no state of their own
 * and look at the client's draft models each time.
 */
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/draft/DraftPicks.h"
#include "client/core/draft/RedeemCompleteDraft.h"
#include "client/core/draft/StartDraft.h"
#include "client/core/draft/UserDraftModel.h"
#include "tests/lab/Habits.h"
#include "tests/lab/Villager.h"

namespace lab {

using namespace quill;

namespace {

constexpr int MOST_CHOICES = 40;

Chain<> look(Villager& player) {
    co_await answered([&](Done done) {
        player.get<DraftLoader>().load(player.version(), [done](bool) { done(); });
    });
}

/// Nobody enters twice: then the client goes on with the tournament that there is.
bool enter(Villager& player) {
    // Without loaded data the deed is only to look, and a later one can enter.
    if (!player.get<DraftLoader>().isLoaded()) {
        player.run(look(player));
        return true;
    }
    // Card points stand here twice, so half of the draws pay with them, a quarter with silver and
    // a quarter nothing.
    static constexpr const char* PRICES[] = {StartDraft::CARD_POINTS, StartDraft::CARD_POINTS,
                                             StartDraft::SILVER, StartDraft::FREE};
    player.get<StartDraft>().load(player.any(PRICES), player.dice.below(4) == 0, player.version());
    return true;
}

/// Until nothing is offered any more, or the line is bad.
Chain<> choose(Villager& player) {
    auto& draft = player.get<UserDraftModel>();
    for (int i = 0; i < MOST_CHOICES; ++i) {
        // Offers are read anew each round, as the pick before may have changed them. A faction
        // goes first when both are offered.
        const auto& factions = draft.getFactionPicks();
        const auto& cards = draft.getCardPicks();
        if (factions.empty() && cards.empty()) break;
        auto& picks = player.get<DraftPicks>();
        factions.empty() ? picks.pickCard(player.any(cards), player.version(), [](bool) {})
                         : picks.pickFaction(player.any(factions), player.version(), [](bool) {});
        co_await Pause{1};
    }
}

bool buildDeck(Villager& player) {
    auto& draft = player.get<UserDraftModel>();
    if (draft.getFactionPicks().empty() && draft.getCardPicks().empty()) return false;
    player.run(choose(player));
    return true;
}

bool withdraw(Villager& player) {
    const auto& runs = player.get<DraftGroupsModel>().all();
    if (runs.empty()) return false;
    player.get<RedeemCompleteDraft>().withdraw(std::to_string(runs.front().id));
    return true;
}

}  // namespace

std::span<const Habit> tournamentHabits() {
    // Static, because the span only points to the table and outlives the call.
    static constexpr Habit HABITS[] = {
        {"enters a tournament", enter},
        {"builds a deck for a tournament", buildDeck},
        {"leaves a tournament", withdraw},
    };
    return HABITS;
}

}  // namespace lab
