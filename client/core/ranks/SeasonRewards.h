#pragma once

#include "base/BusListener.h"

namespace quill {

class BadgeRewardViewController;
class ShowEndOfSeasonResults;
class ShowRewardsFromServer;

/// Shows the player what their rank brings, and what a season has brought.
class SeasonRewards : public BusListener {
public:
    void postConstruct();

private:
    Inject<BadgeRewardViewController> badges_;
    Inject<ShowEndOfSeasonResults> seasons_;
    Inject<ShowRewardsFromServer> rewards_;
};

}  // namespace quill
