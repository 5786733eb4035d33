#include "client/core/session/MainDataLoader.h"

#include "base/LoggedError.h"
#include "base/Received.h"
#include "client/core/account/User.h"
#include "client/core/castles/UserCastlesModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSLoader.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/ranks/UserLevelModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "wire/messages/Api.h"
#include "wire/messages/StartData.h"

namespace quill {

INJECTABLE(MainDataLoader)

void MainDataLoader::begin() { ask(wire::Api::START_DATA); }

bool MainDataLoader::take(const json::value& reply) {
    wire::StartData data;
    if (reply.is_object()) data = wire::read<wire::StartData>(reply.get_object());
    if (!data.decksAndLevels || data.userId != user_->userId()) {
        send(LOG_ERROR, {.message = "Failed to load decks and levels"});
        return false;
    }
    if (data.matches) matches_->onMatchData(*data.matches);
    if (data.scenarioComplete) scenarios_->loadFromServer(*data.scenarioComplete);
    if (data.factions) factions_->load(*data.factions);
    if (data.cards) cards_->loadCards(*data.cards, content_->getLatestKnownVersion());
    decks_->setDeckData(*data.decksAndLevels);
    levels_->setData(Received(*data.decksAndLevels));
    if (data.castles) castles_->load(Received(*data.castles));
    if (data.userRankData) rank_->setData(*data.userRankData);
    if (data.packs) packs_->setPacks(*data.packs);
    if (data.userStoreTracking) storeTracking_->setData(Received(*data.userStoreTracking));
    return true;
}

}  // namespace quill
