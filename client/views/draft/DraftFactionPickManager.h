#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Chain.h"
#include "client/ui/Panel.h"
#include "client/ui/list/List.h"

namespace platform {
class Tweener;
}

namespace quill {

class DraftPicks;
class DrawFactionTile;
class UserDraftModel;

/// What was offered in a draft fades away, and the next offer appears. Both outlive the chain.
Chain<> showOffer(platform::Tweener& tweener, List<std::string>& list,
                  const std::vector<std::string>& offer);

/// Lets the player pick the factions of a tournament's deck, and shows which were picked. It lies
/// at the upper left of its screen.
class DraftFactionPickManager : public Panel {
public:
    explicit DraftFactionPickManager(std::string version) : version_(std::move(version)) {}
    void postConstruct();

    /// Called when the choice has changed, and when no more factions are offered.
    std::function<void()> updateDraftPickStats;
    std::function<void()> completeCallback;

    /// Shows what is offered now.
    void refill();
    void showOffered(bool show) { pickList_->setVisible(show); }
    void showChosen();

private:
    void pick(const std::string& faction);
    void fly(const std::string& faction);
    void onTaken(bool isTaken);
    void goOnWhenReady();

    Inject<DraftPicks> picks_;
    Inject<DrawFactionTile> draw_;
    Inject<UserDraftModel> draft_;
    std::string version_;
    List<std::string> pickList_;
    std::shared_ptr<Group> selectedList_;
    bool isWaitingForServer_ = false;
    bool isFlying_ = false;
};

}  // namespace quill
