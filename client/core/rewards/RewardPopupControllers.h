#pragma once

#include <set>
#include <string>

#include "base/Received.h"
#include "client/controller/BusDispatcher.h"
#include "client/controller/DataMap.h"
#include "client/controller/WindowEvent.h"
#include "client/core/match/PopupSequenceController.h"
#include "wire/messages/Rewards.h"

namespace quill {

class CallbackAfterLoads;
class DialogPopupController;
class ShowRewardsFromServer;
class WindowController;

/// Shows one kind of reward: now, or when its turn comes after a match. The server hears then that
/// it was seen.
class RewardPopupController : public BusDispatcher {
public:
    void postConstruct();
    void show(const Received& reward);

protected:
    /// It shows all gifts of the type, if one is given.
    explicit RewardPopupController(PostMatchPopup kind, const char* window = nullptr,
                                   const char* type = nullptr)
        : kind_(kind), window_(window), type_(type) {}

    /// The same for what the server tells with each login until it was seen.
    void showOnce(const Received& reward);
    /// Opens the window with the reward, and with its "reason" in words if there are any for it;
    /// and tells that it is seen.
    void open(const Received& reward, const DataMapPtr& data);
    virtual void doShow(const Received& reward) { open(reward, DataMap::with()); }

    Inject<CallbackAfterLoads> loads_;
    Inject<PopupSequenceController> sequence_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<WindowController> windows_;

private:
    void forget() { waiting_.clear(); }

    PostMatchPopup kind_;
    const char* window_;
    const char* type_;
    // By the keys of their messages.
    std::set<std::string> waiting_;
    std::set<std::string> seen_;
};

/// The player's rank has made their packs better.
class BadgeRewardViewController : public RewardPopupController {
public:
    BadgeRewardViewController() : RewardPopupController(PostMatchPopup::BADGE_REWARD) {}

protected:
    void doShow(const Received& reward) override;

private:
    Inject<DialogPopupController> dialogs_;
};

/// A new faction.
class FactionUnlockedPopupController : public RewardPopupController {
public:
    FactionUnlockedPopupController()
        : RewardPopupController(PostMatchPopup::FACTION_UNLOCK, Windows::FACTION_UNLOCKED) {}
    void show(const Received& faction) { showOnce(faction); }

protected:
    void doShow(const Received& faction) override;
};

/// Quests that are done.
class QuestCompletePopupController : public RewardPopupController {
public:
    QuestCompletePopupController()
        : RewardPopupController(PostMatchPopup::QUEST_COMPLETE, Windows::QUEST_COMPLETE) {}
    void show(const Received& quest) { showOnce(quest); }
};

class CPPopupController : public RewardPopupController {
public:
    CPPopupController()
        : RewardPopupController(PostMatchPopup::CARD_POINTS, Windows::POINTS_EARNED) {}
    void postConstruct();
    void add(const Received& reward);
};

class HCPopupController : public RewardPopupController {
public:
    HCPopupController()
        : RewardPopupController(PostMatchPopup::HARD_CURRENCY, Windows::SILVER_EARNED,
                                wire::SilverGift::TYPE) {}
};

class ShardsPopupController : public RewardPopupController {
public:
    ShardsPopupController()
        : RewardPopupController(PostMatchPopup::SHARDS, Windows::SHARDS_EARNED,
                                wire::ShardsGift::TYPE) {}
};

}  // namespace quill
