#pragma once

#include "client/views/popups/DrawNotificationIcon.h"

namespace quill {

class NewCardsModel;
class NewsManager;
class RealtimeQueueManager;
class StoreListGenerator;
class TimerDisplay;
class TutorialProgress;
class UnlocksStrategy;
class UserPacksModel;
class UserQuestsModel;
class UserStoreTrackingModel;

/// Dots beside the way into matches, which go on while the player waits for an opponent there.
class QueueDots : public Panel {
public:
    enum Place { BATTLE, TOURNAMENT };

    explicit QueueDots(Place place) : place_(place) {}
    void postConstruct();

private:
    void update();
    void step();
    bool isWaiting() const;

    Inject<RealtimeQueueManager> queue_;
    Inject<UnlocksStrategy> unlocks_;
    Place place_;
    int count_ = 0;
    std::shared_ptr<platform::Text> text_;
};

/// When the next free pack comes.
class FreePackText : public Panel {
public:
    void postConstruct();

private:
    void update();

    Inject<TimerDisplay> times_;
    Inject<UserStoreTrackingModel> tracking_;
    std::shared_ptr<platform::Text> text_;
};

/// How much waits behind a door of the start screen.
class DoorCount : public StartScreenNotification {
public:
    enum Door { CARDS, NEWS, PACKS, QUESTS };

    explicit DoorCount(Door door)
        : StartScreenNotification(door == QUESTS ? DrawNotificationIcon::GREEN
                                                 : DrawNotificationIcon::RED),
          door_(door) {}
    void postConstruct();

private:
    void update() { setAmount(count()); }
    std::int32_t count() const;

    Inject<NewCardsModel> cards_;
    Inject<NewsManager> news_;
    Inject<TutorialProgress> lessons_;
    Inject<UnlocksStrategy> unlocks_;
    Inject<UserPacksModel> packs_;
    Inject<UserQuestsModel> quests_;
    Door door_;
};

/// How many offers of the shop the player has yet to see.
class OffersCount : public StartScreenNotification {
public:
    explicit OffersCount(std::string version)
        : StartScreenNotification(DrawNotificationIcon::RED), version_(std::move(version)) {}
    void postConstruct();

private:
    Inject<StoreListGenerator> offers_;
    std::string version_;
};

}  // namespace quill
