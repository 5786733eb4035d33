/*
 * Declares the popup for packs that the server gives. postConstruct() ties the two private
 * handlers to their rewards; showPack() is the public way in and doShow() the step that the base
 * class lets it extend.
 */
#pragma once

#include "client/core/rewards/RewardPopupControllers.h"

namespace quill {

class AnalyticsController;
class IsTutorialStrategy;
class MatchModel;
class TapPause;
class UserPacksLoader;
class UserPacksModel;

/// Brings the player packs that the server gives them, and shows them.
class NewPackViewController : public RewardPopupController {
public:
    NewPackViewController()
        : RewardPopupController(PostMatchPopup::PACK_EARNED, Windows::NEW_PACK) {}
    void postConstruct();
    // Reports the start of the popup in tutorial matches before it hands the reward to the base
    // class.
    void showPack(const Received& reward);

protected:
    void doShow(const Received& reward) override;

private:
    void onPack(const Received& reward);
    void onEarlyAccess(const Received& reward);
    void trackLesson(const char* event);

    Inject<AnalyticsController> analytics_;
    Inject<DialogPopupController> dialogs_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<TapPause> pause_;
    Inject<UserPacksLoader> loader_;
    Inject<UserPacksModel> packs_;
};

}  // namespace quill
