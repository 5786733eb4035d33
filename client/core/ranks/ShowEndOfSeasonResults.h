#pragma once

#include "base/BusListener.h"
#include "base/Received.h"

namespace quill {

class BadgeRewardViewController;
class PopupSequenceController;
class ShowRewardsFromServer;
class UserRankLoader;
class View;
class WindowController;

/// Shows the player what their rank brings, and that a season is over, when no match is being
/// played.
class ShowEndOfSeasonResults : public BusListener {
public:
    void postConstruct();

    /// Then their new rank.
    void showV2(const Received& reward);
    /// Names the new season.
    void showV3(const Received& reward);
    /// Where each deck has its own rank.
    void showV4(const Received& reward);

private:
    void show(std::function<void()> popup);
    std::shared_ptr<View> open(const char* window, const Received& reward);

    Inject<BadgeRewardViewController> badges_;
    Inject<PopupSequenceController> sequence_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<UserRankLoader> rank_;
    Inject<WindowController> windows_;
};

}  // namespace quill
