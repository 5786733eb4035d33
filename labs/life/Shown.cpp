#include "labs/life/Shown.h"

#include "client/core/castles/UserCastlesModel.h"
#include "client/core/chat/UserChatModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/core/factions/TeamsModel.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/ranks/UserLevelModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "labs/life/Villager.h"

namespace lab {

using namespace quill;

namespace {

using Amounts = std::map<std::string, std::int64_t>;

void addGoods(Villager& client, Amounts& shown) {
    for (const UserCard& card : client.get<UserCardsModel>().all()) {
        shown["card " + card.name] = card.quantity;
    }
    for (const auto& group : client.get<UserPacksModel>().getAsList()) {
        shown["pack " + group->name] = std::ssize(group->packs);
    }
    for (const std::string& castle : client.get<UserCastlesModel>().getList()) {
        shown["castle " + castle] = 1;
    }
    for (const Team* team : client.get<TeamsModel>().all(client.version())) {
        shown["faction " + team->name] = client.get<UserFactionsModel>().isUnlocked(team->name);
    }
    shown["deckSlot "] = client.get<UserStoreTrackingModel>().deckSlots();
    shown["points "] = client.get<UserCurrencyModel>().amount();
    shown["silver "] = client.get<UserHardCurrencyModel>().amount();
}

void addDecks(Villager& client, Amounts& shown) {
    for (const auto& deck : client.get<UserDecksModel>().all()) {
        shown["deck " + deck->id + " with castle " + deck->castleName] = 1;
        for (const std::string& card : deck->getCardList()) ++shown["deck " + deck->id + card];
    }
}

void addLevel(Villager& client, Amounts& shown) {
    shown["level"] = client.get<UserLevelModel>().playerLevel();
    shown["experience"] = client.get<UserLevelModel>().playerExp();
}

void addRank(Villager& client, Amounts& shown) {
    shown["rank"] = client.get<UserRankModel>().getRank();
    shown["highest rank"] = client.get<UserRankModel>().getHighestBadgeLevel();
    shown["stars"] = client.get<UserRankModel>().getPoints();
}

void addFriends(Villager& client, Amounts& shown) {
    for (const std::string& id : client.get<UserFriendsModel>().ids()) {
        shown["friend " + id] = 1;
        for (const auto& message : client.get<UserChatModel>().getMessagesWithFriend(id)) {
            shown["message " + message->guid] = message->pending ? 0 : 1;
        }
    }
}

void addTournament(Villager& client, Amounts& shown) {
    shown["free entries"] = client.get<DraftGroupsModel>().freeEntryCount();
    for (const std::string& team : client.get<UserDraftModel>().getFactionList()) {
        shown["tournament faction " + team] = 1;
    }
    for (const UserCard& card : client.get<UserDraftModel>().getDeckList()) {
        shown["tournament card " + card.name] = card.quantity;
    }
    for (const DraftGroup& run : client.get<DraftGroupsModel>().all()) {
        shown["tournament wins"] = run.getWinCount();
        shown["tournament losses"] = run.getLossCount();
    }
}

}  // namespace

std::map<std::string, std::int64_t> shownBy(Villager& client) {
    Amounts shown;
    addGoods(client, shown);
    addDecks(client, shown);
    addLevel(client, shown);
    addFriends(client, shown);
    if (client.knowsRank()) addRank(client, shown);
    if (client.knowsTournaments()) addTournament(client, shown);
    if (client.knowsQuests()) {
        for (const QuestPtr& quest : client.get<UserQuestsModel>().all()) {
            shown["quest " + quest->name] = 1 + quest->quantityComplete;
        }
    }
    std::erase_if(shown, [](const auto& entry) { return entry.second == 0; });
    return shown;
}

}  // namespace lab
