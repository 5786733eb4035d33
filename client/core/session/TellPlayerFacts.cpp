#include "client/core/analytics/PlayerFacts.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/ranks/UserRankModel.h"

namespace quill {

/// Lets the analytics say how far the player has come.
class TellPlayerFacts {
public:
    void postConstruct();

private:
    json::object tell() const;

    Inject<DraftGroupsModel> tournaments_;
    Inject<PlayerFacts> facts_;
    Inject<ScenarioCompletedModel> scenarios_;
    Inject<UserDecksModel> decks_;
    Inject<UserFactionsModel> factions_;
    Inject<UserFriendsModel> friends_;
    Inject<UserRankModel> rank_;
};

INJECTABLE(TellPlayerFacts)

void TellPlayerFacts::postConstruct() {
    facts_->get = [this] { return tell(); };
    facts_->getStars = [this] { return rank_->getPoints(); };
}

json::object TellPlayerFacts::tell() const {
    return {{"deckCount", decks_->all().size()},
            {"friendCount", friends_->all().size()},
            {"scenariosComplete", scenarios_->getCompleteCount()},
            {"hasFreeDraft", tournaments_->freeEntryCount() > 0},
            {"draftMaxWins", tournaments_->getMaxWins()},
            {"userRank", rank_->getRank()},
            {"factionsUnlocked", factions_->count()}};
}

}  // namespace quill
