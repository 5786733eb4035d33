#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/draft/DraftPicks.h"
#include "client/core/draft/RedeemCompleteDraft.h"
#include "client/core/draft/StartDraft.h"
#include "client/core/draft/UserDraftModel.h"
#include "labs/life/Habits.h"
#include "labs/life/Villager.h"

namespace lab {

using namespace quill;

namespace {

constexpr int MOST_CHOICES = 40;
constexpr double A_MOMENT = 2;  // seconds

Chain<> look(Villager& player) {
    co_await answered([&](Done done) {
        player.get<DraftLoader>().load(player.version(), [done](bool) { done(); });
    });
}

void pay(Villager& player) {
    static constexpr const char* PRICES[] = {StartDraft::CARD_POINTS, StartDraft::CARD_POINTS,
                                             StartDraft::SILVER, StartDraft::FREE};
    player.get<StartDraft>().load(player.any(PRICES), player.dice.below(4) == 0, player.version());
}

void bringDeck(Villager& player) {
    const std::string deck = player.anyUsableDeck();
    if (!deck.empty()) player.get<DraftPicks>().pickDeck(deck, player.version(), [](bool) {});
}

/// Until nothing is offered any more, or the line is bad. Some go on another day.
Chain<> choose(Villager& player) {
    auto& draft = player.get<UserDraftModel>();
    if (draft.isWaitingForConstructedDeck()) bringDeck(player);
    for (int i = 0; i < MOST_CHOICES && player.dice.below(MOST_CHOICES) > 0; ++i) {
        const auto& factions = draft.getFactionPicks();
        const auto& cards = draft.getCardPicks();
        if (factions.empty() && cards.empty()) break;
        auto& picks = player.get<DraftPicks>();
        factions.empty() ? picks.pickCard(player.any(cards), player.version(), [](bool) {})
                         : picks.pickFaction(player.any(factions), player.version(), [](bool) {});
        co_await Pause{1};
    }
}

/// Nobody enters twice: then the client goes on with the tournament that there is.
Chain<> visitTournament(Villager& player) {
    if (!player.get<DraftLoader>().isLoaded()) co_await look(player);
    if (!player.get<UserDraftModel>().isUnderWay() || player.dice.below(4) == 0) pay(player);
    co_await Pause{A_MOMENT};
    co_await choose(player);
}

bool takePart(Villager& player) {
    player.run(visitTournament(player));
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
    static constexpr Habit HABITS[] = {
        {"takes part in a tournament", takePart},
        {"takes part in a tournament", takePart},
        {"leaves a tournament", withdraw},
    };
    return HABITS;
}

}  // namespace lab
