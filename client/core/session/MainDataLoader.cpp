#include "core/session/MainDataLoader.h"

#include "controller/bus/MenuEvent.h"
#include "core/game/decks/UserDecksModel.h"
#include "core/game/factions/UserFactionsModel.h"
#include "core/game/match/live/MatchListModel.h"
#include "core/game/scenario/ScenarioCompletedModel.h"
#include "core/user/User.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(MainDataLoader)

using platform::member;

void MainDataLoader::begin() { ask("getStartupData"); }

bool MainDataLoader::take(const json::value& reply) {
    const json::value& decks = member(reply, "decksAndLevels");
    if (!decks.is_object() || toPlainText(member(reply, "userId")) != user_->userId()) {
        send(LOG_ERROR, {.message = "Failed to load decks and levels"});
        return false;
    }
    matches_->onMatchData(member(reply, "matches"));
    scenarios_->loadFromServer(member(reply, "scenarioComplete"));
    factions_->load(member(reply, "factions"));
    decks_->load(member(decks, "decks"));
    return true;
}

}  // namespace client
