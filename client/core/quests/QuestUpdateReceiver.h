#pragma once

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class MatchModel;
class QuestCompletePopupController;
class SocketService;
class UserQuestsModel;

/// Hears from the server how far the player has come with their quests.
class QuestUpdateReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onProgress(const platform::Message& message);
    void onComplete(const platform::Message& message);
    void onReset(const platform::Message& message);

    Inject<MatchModel> match_;
    Inject<QuestCompletePopupController> popups_;
    Inject<SocketService> sockets_;
    Inject<UserQuestsModel> quests_;
};

}  // namespace quill
