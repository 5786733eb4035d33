#pragma once

#include "client/core/session/SessionStep.h"

namespace quill {

class CMSLoader;
class MatchListModel;
class ScenarioCompletedModel;
class UserCardsModel;
class UserCastlesModel;
class UserDecksLoader;
class UserFactionsModel;
class UserLevelModel;
class UserRankModel;
class UserPacksLoader;
class UserStoreTrackingModel;

/// Loads what the account has: matches under way, won scenarios, factions, cards, decks, castles,
/// packs, and what it has bought.
class MainDataLoader : public SessionStep {
protected:
    void begin() override;
    bool take(const json::value& reply) override;

private:
    Inject<CMSLoader> content_;
    Inject<MatchListModel> matches_;
    Inject<ScenarioCompletedModel> scenarios_;
    Inject<UserCardsModel> cards_;
    Inject<UserCastlesModel> castles_;
    Inject<UserDecksLoader> decks_;
    Inject<UserFactionsModel> factions_;
    Inject<UserLevelModel> levels_;
    Inject<UserRankModel> rank_;
    Inject<UserPacksLoader> packs_;
    Inject<UserStoreTrackingModel> storeTracking_;
};

}  // namespace quill
