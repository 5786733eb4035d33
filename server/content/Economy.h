#pragma once

#include "base/Listed.h"

namespace server {

/// What playing is worth, and with what players begin: the row of the content table "Economy".
class Economy : public quill::Listed<Economy> {
public:
    explicit Economy(const json::object& tables);

    std::vector<std::string> newPlayer;       // rewards
    std::vector<std::string> newPlayerCards;  // "ink_blot,3"
    std::int32_t deckSlots = 0;

    std::int32_t victoryPoints = 0;
    std::int32_t tiePoints = 0;
    std::int32_t defeatPoints = 0;
    std::int32_t mostPointsADay = 0;
    std::int32_t victoryExperience = 0;
    std::int32_t tieExperience = 0;
    std::int32_t defeatExperience = 0;
    std::int32_t mostExperienceADay = 0;
    // Of a match that was given up.
    std::int32_t turnsToCount = 0;
    // Of every match.
    std::int32_t secondsToCount = 0;

    // On the ladder, where a season keeps a part of them.
    std::int32_t victoryStars = 0;
    std::int32_t defeatStars = 0;
    double starsKept = 0;

    std::string freePack;  // which comes by itself
    double freePackHours = 0;
    std::string questPack;        // also in place of a castle that one has already
    std::int32_t questHours = 0;  // between those that come by themselves
    std::int32_t questsHeld = 0;  // at most
    double timedDealHours = 0;
    double timedDealPauseHours = 0;

    // What clients are told.
    double cpSilverExchangeRate = 0;
    std::int32_t newQuestSilverPrice = 0;
    std::int32_t promptMyCardsLevel = 0;
    std::int32_t tournamentModeLevel = 0;
    std::int32_t rankingLevel = 0;
    std::string storeFilters;
};
BOOST_DESCRIBE_STRUCT(Economy, (),
                      (newPlayer, newPlayerCards, deckSlots, victoryPoints, tiePoints, defeatPoints,
                       mostPointsADay, victoryExperience, tieExperience, defeatExperience,
                       mostExperienceADay, turnsToCount, secondsToCount, victoryStars, defeatStars,
                       starsKept, freePack, freePackHours, questPack, questHours, questsHeld,
                       timedDealHours, timedDealPauseHours, cpSilverExchangeRate,
                       newQuestSilverPrice, promptMyCardsLevel, tournamentModeLevel, rankingLevel,
                       storeFilters))

}  // namespace server
