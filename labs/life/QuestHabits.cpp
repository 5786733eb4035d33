/*
 * Offers what a player can do with quests as a table of names and functions. Each function works
 * through the client's own model or command and returns whether the player did it, which is false
 * when there is no quest to send away.
 */
#include "client/controller/WindowEvent.h"
#include "client/core/quests/PurchaseInstantQuest.h"
#include "client/core/quests/UserQuestsModel.h"
#include "labs/life/Habits.h"
#include "labs/life/Villager.h"

namespace lab {

using namespace quill;

namespace {

bool lookAtQuests(Villager& player) {
    player.get<UserQuestsModel>().checkCache();
    return true;
}

bool sendQuestAway(Villager& player) {
    const auto& quests = player.get<UserQuestsModel>().all();
    if (quests.empty()) return false;
    player.get<UserQuestsModel>().deleteQuest(player.any(quests)->name);
    return true;
}

bool buyQuest(Villager& player) {
    player.get<PurchaseInstantQuest>().execute();
    return player.confirm(Windows::CONFIRM_DIALOG);
}

}  // namespace

std::span<const Habit> questHabits() {
    static constexpr Habit HABITS[] = {
        {"looks at the quests", lookAtQuests},
        {"sends a quest away", sendQuestAway},
        {"buys a quest", buyQuest},
    };
    // The table is static, so the span stays valid after the return.
    return HABITS;
}

}  // namespace lab
