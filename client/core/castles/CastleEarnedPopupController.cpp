#include "client/core/castles/UserCastlesModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "wire/messages/Rewards.h"

namespace quill {

/// Brings the player a castle that the server gives them, and shows it.
class CastleEarnedPopupController : public RewardPopupController {
public:
    CastleEarnedPopupController()
        : RewardPopupController(PostMatchPopup::CASTLE_EARNED, Windows::CASTLE_EARNED) {}
    void postConstruct();

private:
    void onCastle(const Received& reward);

    Inject<UserCastlesModel> castles_;
};

INJECTABLE(CastleEarnedPopupController)

void CastleEarnedPopupController::postConstruct() {
    RewardPopupController::postConstruct();
    rewards_->add(wire::CastleGift::TYPE, this, &CastleEarnedPopupController::onCastle);
}

void CastleEarnedPopupController::onCastle(const Received& reward) {
    castles_->add(wire::read<wire::CastleGift>(reward).castle);
    show(reward);
    send(StoreTrackingEvent::UPDATED);  // the shop no longer offers it
}

}  // namespace quill
