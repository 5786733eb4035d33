/*
 * Declares a command that runs once per notification and may live on past execute(), while it
 * waits for texts, for loads or for the player's answer.
 */
#pragma once

#include "client/core/notifications/NotificationsEvent.h"
#include "client/framework/app/FastCommand.h"
#include "platform/events/Lifetime.h"

namespace quill {

class AnalyticsController;
class AppPauseState;
class CallbackAfterLoads;
class DialogPopupController;
class LocalizationRepository;
class StateController;

/// Leads the player to what a notification is about.
class HandleNotificationData : public FastCommand<MobileNotification> {
public:
    void execute(MobileNotification& evtData) override;

private:
    // Needs the texts to be ready and the payload to be non-null, as it is dereferenced unchecked.
    void handle(const MobileNotification& notification);
    void onMatch(const std::string& id, const MobileNotification& notification);
    void offerMatch(const std::string& id);
    void goToMatch(const std::string& id);

    Inject<AnalyticsController> analytics_;
    Inject<AppPauseState> pauseState_;
    Inject<CallbackAfterLoads> afterLoads_;
    Inject<DialogPopupController> dialogs_;
    Inject<LocalizationRepository> localization_;
    Inject<StateController> states_;
    // Holds the listeners for the texts and for the dialog.
    platform::Lifetime life_;
};

}  // namespace quill
