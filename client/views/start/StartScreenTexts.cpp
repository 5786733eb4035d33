#include "client/views/start/StartScreenTexts.h"

#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/NewCardsModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/matchmaking/RealtimeQueueManager.h"
#include "client/core/news/NewsManager.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/store/StoreListGenerator.h"
#include "client/core/tutorial/TutorialProgress.h"
#include "client/core/unlocks/UnlocksStrategy.h"
#include "client/framework/localization/TimerDisplay.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

INJECTABLE(DoorCount)
INJECTABLE(FreePackText)
INJECTABLE(OffersCount)
INJECTABLE(QueueDots)

void QueueDots::postConstruct() {
    text_ = addText({}, 0, 0, {.size = 48, .align = platform::TextAlign::LEFT});
    setTouchable(false);
    listen(RealtimeEvent::QUEUE_UPDATE, &QueueDots::update);
    update();
}

bool QueueDots::isWaiting() const {
    if (place_ == TOURNAMENT) return queue_->isInSealedQueue() && unlocks_->isTournamentUnlocked();
    return queue_->isInRankedQueue() || queue_->isInCasualRandomQueue() ||
           queue_->isInFriendChallenge();
}

void QueueDots::update() {
    constexpr int BEFORE_FIRST = 2;
    setVisible(isWaiting());
    count_ = BEFORE_FIRST;
    cancel(&QueueDots::step);
    if (isWaiting()) step();
}

void QueueDots::step() {
    constexpr int MOST = 4;
    count_ = count_ % MOST + 1;
    text_->setText(std::string(count_, '.'));
    restart(0.65, &QueueDots::step);
}

void FreePackText::postConstruct() {
    text_ = addLabel({}, 0, 0, {.size = 22, .color = Letters::BROWN});
    setTouchable(false);
    update();
}

void FreePackText::update() {
    const double wait = tracking_->freePackTimeRemaining();
    text_->setText(wait > 0
                       ? localeText("startScreen.freePackTime", {times_->getTimerDisplay(wait)})
                       : localeText("startScreen.freePackTime.ready"));
    after(1, &FreePackText::update);
}

void DoorCount::postConstruct() {
    StartScreenNotification::postConstruct();
    listen(CardsEvent::CARDS_UPDATED, &DoorCount::update);
    listen(NewsEvent::UNREAD_COUNT_UPDATED, &DoorCount::update);
    listen(PacksEvent::UPDATED, &DoorCount::update);
    listen(QuestEvent::UPDATED, &DoorCount::update);
    update();
}

std::int32_t DoorCount::count() const {
    switch (door_) {
        case CARDS:
            return lessons_->isAllTutorialMatchComplete() ? cards_->getNewCardCount() : 0;
        case NEWS:
            return news_->unread();
        case PACKS:
            return unlocks_->isOpenPacksUnlocked() ? packs_->openableCount() : 0;
        default:
            return quests_->getQuestCount();
    }
}

void OffersCount::postConstruct() {
    StartScreenNotification::postConstruct();
    if (offers_->isAllUnviewed(version_)) return showDot();
    setAmount(offers_->getUnviewedCount(version_));
}

}  // namespace quill
