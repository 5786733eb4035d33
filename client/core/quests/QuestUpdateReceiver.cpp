/*
 * Turns three kinds of server messages into changes of the quest model. Progress is written into
 * the list and passed on as an event, while completion and reset both discard the list. Completion
 * also leaves a note in the match memory and starts the popup.
 */
#include "base/BusListener.h"
#include "base/Received.h"
#include "client/core/match/MatchMemory.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/rewards/RewardPopupControllers.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Quests.h"

namespace quill {

/// Hears from the server how far the player has come with their quests.
class QuestUpdateReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onProgress(const wire::QuestUpdate& progress);
    void onComplete(const platform::Message& message);
    void onReset(const platform::Message& message);

    Inject<MatchMemory> memory_;
    Inject<QuestCompletePopupController> popups_;
    Inject<SocketService> sockets_;
    Inject<UserQuestsModel> quests_;
};

INJECTABLE(QuestUpdateReceiver)

void QuestUpdateReceiver::postConstruct() {
    sockets_->addListener(life_, this, &QuestUpdateReceiver::onProgress);
    sockets_->addListener(wire::QuestComplete::ROUTE, life_, this,
                          &QuestUpdateReceiver::onComplete);
    sockets_->addListener(wire::ResetQuests::ROUTE, life_, this, &QuestUpdateReceiver::onReset);
}

void QuestUpdateReceiver::onProgress(const wire::QuestUpdate& progress) {
    // The model comes first, so whoever hears PROGRESS finds the new count there already.
    quests_->updateQuantityByName(progress.quantityComplete, progress.name);
    send(QuestEvent::PROGRESS, progress);
}

void QuestUpdateReceiver::onComplete(const platform::Message& message) {
    memory_->notes().isQuestComplete = true;
    // This empties the list and marks it unknown, so the next checkCache() asks the server.
    quests_->fullReset();
    // The whole message is handed on because the popup reads its "_key" to tell repeats apart.
    popups_->show(Received(message));
}

void QuestUpdateReceiver::onReset(const platform::Message&) { quests_->fullReset(); }

}  // namespace quill
