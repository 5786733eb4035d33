#pragma once

#include "wire/Record.h"

/// Quests. Done ones come as rewards.
namespace wire {

/// Something that the player has set out to do.
struct HeldQuest {
    std::string name;  // the key of its texts
    std::int32_t quantity = 0;
    std::int32_t quantityComplete = 0;
    std::int32_t cpReward = 0;
    std::int32_t packReward = 0;
    std::int32_t ticketReward = 0;
    std::int32_t priority = 0;  // the highest comes first
    bool displayAsNew = false;
    bool forbidReplace = false;
    bool isElite = false;
};
BOOST_DESCRIBE_STRUCT(HeldQuest, (),
                      (name, quantity, quantityComplete, cpReward, packReward, ticketReward,
                       priority, displayAsNew, forbidReplace, isElite))

/// Also without being asked.
struct QuestList {
    static constexpr const char* ROUTE = "updateQuests";
    std::optional<std::vector<HeldQuest>> quests;
    bool canDelete = false;                     // the player may have one replaced today
    std::optional<std::int64_t> nextQuestTime;  // seconds
};
BOOST_DESCRIBE_STRUCT(QuestList, (), (quests, canDelete, nextQuestTime))

using GetQuests = Bare<"getQuests", QuestList>;

struct DeleteQuest {
    static constexpr const char* ROUTE = "deleteQuest";
    using Answer = QuestList;
    std::string questName;
};
BOOST_DESCRIBE_STRUCT(DeleteQuest, (), (questName))

struct QuestBought {
    static constexpr const char* ROUTE = "buyQuestResult";
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(QuestBought, (), (error))

using BuyQuest = Bare<"buyQuest", QuestBought>;

/// A step was done.
struct QuestUpdate {
    static constexpr const char* ROUTE = "questUpdate";
    std::string name;
    std::int32_t quantity = 0;
    std::int32_t quantityComplete = 0;
    std::optional<bool> tellsEnd;  // it gives away that a match is over, and perhaps who has won
};
BOOST_DESCRIBE_STRUCT(QuestUpdate, (), (name, quantity, quantityComplete, tellsEnd))

/// What a quest has brought: a gift that has a message of its own.
struct QuestComplete {
    static constexpr const char* ROUTE = "questComplete";
    static constexpr const char* TYPE = ROUTE;
    std::string name;
    std::int32_t quantity = 0;
    std::string daily;  // "0" for an achievement, else "1"
    std::int32_t cpAmount = 0;
    bool rewardPacks = false;
    std::int32_t amount = 0;  // of packs
};
BOOST_DESCRIBE_STRUCT(QuestComplete, (), (name, quantity, daily, cpAmount, rewardPacks, amount))

/// Never said by this server.
using ResetQuests = Bare<"resetQuestCache">;

}  // namespace wire
