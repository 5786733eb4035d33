#include "server/content/Economy.h"

#include "server/content/TableRows.h"

namespace server {

Economy::Economy(const json::object& tables) { loadOnlyRow(tables, "Economy", *this); }

void Economy::fields(quill::Fields& field) {
    field("newPlayer", newPlayer);
    field("newPlayerCards", newPlayerCards);
    field("deckSlots", deckSlots);
    field("victoryPoints", victoryPoints);
    field("tiePoints", tiePoints);
    field("defeatPoints", defeatPoints);
    field("mostPointsADay", mostPointsADay);
    field("victoryExperience", victoryExperience);
    field("tieExperience", tieExperience);
    field("defeatExperience", defeatExperience);
    field("mostExperienceADay", mostExperienceADay);
    field("turnsToCount", turnsToCount);
    field("secondsToCount", secondsToCount);
    field("victoryStars", victoryStars);
    field("defeatStars", defeatStars);
    field("starsKept", starsKept);
    field("freePack", freePack);
    field("freePackHours", freePackHours);
    field("questPack", questPack);
    field("questHours", questHours);
    field("questsHeld", questsHeld);
    field("timedDealHours", timedDealHours);
    field("timedDealPauseHours", timedDealPauseHours);
    field("cpSilverExchangeRate", cpSilverExchangeRate);
    field("newQuestSilverPrice", newQuestSilverPrice);
    field("promptMyCardsLevel", promptMyCardsLevel);
    field("tournamentModeLevel", tournamentModeLevel);
    field("rankingLevel", rankingLevel);
    field("storeFilters", storeFilters);
}

}  // namespace server
