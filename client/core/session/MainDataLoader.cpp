#include "client/core/session/MainDataLoader.h"

#include "base/LoggedError.h"
#include "base/Received.h"
#include "base/ServerLoaded.h"
#include "client/core/account/User.h"
#include "client/core/castles/UserCastlesModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSLoader.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/store/UserStoreTrackingModel.h"
#include "client/core/unlocks/UserLevelModel.h"
#include "platform/data/Json.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(MainDataLoader)

using platform::member;

void MainDataLoader::begin() { ask(wire::Api::START_DATA); }

bool MainDataLoader::take(const json::value& reply) {
    const json::value& decks = member(reply, "decksAndLevels");
    if (!decks.is_object() || toPlainText(member(reply, "userId")) != user_->userId()) {
        send(LOG_ERROR, {.message = "Failed to load decks and levels"});
        return false;
    }
    matches_->onMatchData(member(reply, "matches"));
    scenarios_->loadFromServer(member(reply, "scenarioComplete"));
    factions_->load(member(reply, "factions"));
    cards_->loadCards(member(reply, "cards"), content_->getLatestKnownVersion());
    decks_->setDeckData(decks);
    levels_->setData(Received(decks.get_object()));
    const json::value& castles = member(reply, "castles");
    if (castles.is_object()) castles_->load(Received(castles.get_object()));
    const json::value& rank = member(reply, "userRankData");
    if (rank.is_object()) rank_->setData(Received(rank.get_object()));
    packs_->setPacks(member(reply, "packs"));
    if (const auto* tracking = member(reply, "userStoreTracking").if_object()) {
        storeTracking_->setData(Received(*tracking));
    }
    return true;
}

}  // namespace quill
