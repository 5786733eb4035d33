#pragma once

#include <set>
#include <string>

#include "base/Received.h"
#include "client/controller/BusDispatcher.h"
#include "client/controller/DataMap.h"
#include "client/controller/WindowEvent.h"
#include "client/core/results/PopupSequenceController.h"

namespace quill {

class AnalyticsController;
class CallbackAfterLoads;
class DialogPopupController;
class IsTutorialStrategy;
class MatchModel;
class RewardDisplayTracking;
class WindowController;

/// Shows one kind of reward: now, or when its turn comes after a match. The server hears then that
/// it was seen.
class RewardPopupController : public BusDispatcher {
public:
    void postConstruct();

protected:
    explicit RewardPopupController(PostMatchPopup kind) : kind_(kind) {}

    void showInTurn(const Received& reward);
    /// The same for what the server tells with each login until it was seen.
    void showOnce(const Received& reward);
    virtual void doShow(const Received& reward) = 0;
    /// Opens the window with the reward, and with its "reason" in words if there are any for it;
    /// and tells that it is seen.
    void open(const char* window, const Received& reward,
              const DataMapPtr& data = std::make_shared<DataMap>());

    Inject<CallbackAfterLoads> loads_;
    Inject<PopupSequenceController> sequence_;
    Inject<WindowController> windows_;

private:
    void forget() { waiting_.clear(); }

    PostMatchPopup kind_;
    // By the keys of their messages.
    std::set<std::string> waiting_;
    std::set<std::string> seen_;
};

/// The player's rank has made their packs better.
class BadgeRewardViewController : public RewardPopupController {
public:
    BadgeRewardViewController() : RewardPopupController(PostMatchPopup::BADGE_REWARD) {}
    void show(const Received& reward) { showInTurn(reward); }

protected:
    void doShow(const Received& reward) override;

private:
    Inject<DialogPopupController> dialogs_;
};

/// Cards, each group of them once on this device.
class NewCardsViewController : public RewardPopupController {
public:
    NewCardsViewController() : RewardPopupController(PostMatchPopup::CARDS_EARNED) {}
    void showCards(const Received& reward);

protected:
    void doShow(const Received& reward) override;

private:
    Inject<RewardDisplayTracking> seen_;
};

class NewPackViewController : public RewardPopupController {
public:
    NewPackViewController() : RewardPopupController(PostMatchPopup::PACK_EARNED) {}
    void showPack(const Received& reward);

protected:
    void doShow(const Received& reward) override;

private:
    void trackLesson(const char* event);

    Inject<AnalyticsController> analytics_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
};

/// A new castle.
class CastleEarnedPopupController : public RewardPopupController {
public:
    CastleEarnedPopupController() : RewardPopupController(PostMatchPopup::CASTLE_EARNED) {}

    void show(const Received& reward) { showInTurn(reward); }

protected:
    void doShow(const Received& reward) override { open(Windows::CASTLE_EARNED, reward); }
};

/// A new faction.
class FactionUnlockedPopupController : public RewardPopupController {
public:
    FactionUnlockedPopupController() : RewardPopupController(PostMatchPopup::FACTION_UNLOCK) {}
    void show(const Received& faction) { showOnce(faction); }

protected:
    void doShow(const Received& faction) override;
};

/// Quests that are done.
class QuestCompletePopupController : public RewardPopupController {
public:
    QuestCompletePopupController() : RewardPopupController(PostMatchPopup::QUEST_COMPLETE) {}
    void show(const Received& quest) { showOnce(quest); }

protected:
    void doShow(const Received& quest) override { open(Windows::QUEST_COMPLETE, quest); }
};

class CPPopupController : public RewardPopupController {
public:
    CPPopupController() : RewardPopupController(PostMatchPopup::CARD_POINTS) {}
    void add(const Received& reward);

protected:
    void doShow(const Received& reward) override { open(Windows::POINTS_EARNED, reward); }
};

class HCPopupController : public RewardPopupController {
public:
    HCPopupController() : RewardPopupController(PostMatchPopup::HARD_CURRENCY) {}
    void show(const Received& reward) { showInTurn(reward); }

protected:
    void doShow(const Received& reward) override { open(Windows::SILVER_EARNED, reward); }
};

class ShardsPopupController : public RewardPopupController {
public:
    ShardsPopupController() : RewardPopupController(PostMatchPopup::SHARDS) {}
    void add(const Received& reward) { showInTurn(reward); }

protected:
    void doShow(const Received& reward) override { open(Windows::SHARDS_EARNED, reward); }
};

}  // namespace quill
