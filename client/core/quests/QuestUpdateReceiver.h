#pragma once

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Quests.h"

namespace quill {

class MatchMemory;
class QuestCompletePopupController;
class SocketService;
class UserQuestsModel;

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

}  // namespace quill
