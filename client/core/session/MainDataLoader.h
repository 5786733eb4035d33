#pragma once

#include "client/core/session/SessionStep.h"

namespace quill {

class MatchListModel;
class ScenarioCompletedModel;
class UserDecksModel;
class UserFactionsModel;
class UserLevelModel;
class UserRankModel;
class UserPacksLoader;
class UserStoreTrackingModel;

/// Loads what the account has: matches under way, won scenarios, factions, decks, packs
/// and what it has bought.
class MainDataLoader : public SessionStep {
protected:
    void begin() override;
    bool take(const json::value& reply) override;

private:
    Inject<MatchListModel> matches_;
    Inject<ScenarioCompletedModel> scenarios_;
    Inject<UserDecksModel> decks_;
    Inject<UserFactionsModel> factions_;
    Inject<UserLevelModel> levels_;
    Inject<UserRankModel> rank_;
    Inject<UserPacksLoader> packs_;
    Inject<UserStoreTrackingModel> storeTracking_;
};

}  // namespace quill
