#pragma once

#include "client/core/rewards/RewardPopupControllers.h"

namespace quill {

class CMSSwitcher;
class RewardDisplayTracking;
class UserCardsModel;

/// Brings the player cards that the server gives them, and shows each group of them once on this
/// device.
class NewCardsViewController : public RewardPopupController {
public:
    NewCardsViewController()
        : RewardPopupController(PostMatchPopup::CARDS_EARNED, Windows::NEW_CARDS) {}
    void postConstruct();
    void showCards(const Received& reward);

protected:
    void doShow(const Received& reward) override;

private:
    void onCards(const Received& reward);

    Inject<CMSSwitcher> content_;
    Inject<RewardDisplayTracking> seen_;
    Inject<UserCardsModel> cards_;
};

}  // namespace quill
