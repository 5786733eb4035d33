/*
 * Registers which method shows which server reward, by the name of the reward's type: badges go to
 * one controller, the three forms of a season's end to another. A further form needs its own line
 * here.
 */
#include "client/core/ranks/SeasonRewards.h"

#include "client/core/ranks/ShowEndOfSeasonResults.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/rewards/ShowRewardsFromServer.h"

namespace quill {

INJECTABLE(SeasonRewards)

void SeasonRewards::postConstruct() {
    rewards_->add("badgeRewardDisplay", badges_.get(), &BadgeRewardViewController::show);
    rewards_->add("endOfSeasonV2", seasons_.get(), &ShowEndOfSeasonResults::showV2);
    rewards_->add("endOfSeasonV3", seasons_.get(), &ShowEndOfSeasonResults::showV3);
    rewards_->add("endOfSeasonV4", seasons_.get(), &ShowEndOfSeasonResults::showV4);
}

}  // namespace quill
