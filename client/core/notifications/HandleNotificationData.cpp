/*
 * Waits until the texts are loaded, then picks one reaction by what the payload holds: a match to
 * resume or offer, a challenge to pass on, or a mere count for analytics. Matches end in
 * goToMatch(), at once or after the player confirms a dialog.
 */
#include "client/core/notifications/HandleNotificationData.h"

#include "base/ServerLoaded.h"
#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/framework/app/AppPauseState.h"
#include "client/framework/localization/LocalizationEvent.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(HandleNotificationData)

void HandleNotificationData::execute(MobileNotification& evtData) {
    if (localization_->textReady()) return handle(evtData);
    // The notification is copied and the command holds itself, as both must outlast this call.
    // Renewing life_ comes first: it ends this wait, and offerMatch() later hangs its dialog's
    // listener on the same life_.
    fastBus_->listen(LocalizationEvent::TEXT_READY, life_, [self = self(this), evtData] {
        self->life_.renew();
        self->handle(evtData);
    });
}

void HandleNotificationData::handle(const MobileNotification& notification) {
    const auto text = [&](const char* name) {
        return toPlainText(platform::member(*notification.payload, name));
    };
    // The first key found wins: a payload with both "id" and "requestFrom" is treated as a match,
    // and no challenge is sent.
    if (!text("id").empty()) {
        onMatch(text("id"), notification);
    } else if (!text("requestFrom").empty()) {
        fastBus_->send(NotificationsEvent::CHALLENGED,
                       {text("requestFrom"), text("requestName"), text("gameMode")});
    } else if (isSomething(platform::member(*notification.payload, "reengage"))) {
        analytics_->track("Notification_Reengage");
    }
}

void HandleNotificationData::onMatch(const std::string& id,
                                     const MobileNotification& notification) {
    // The player who came through the notification has already chosen, so no dialog is shown.
    // Otherwise only a new match is offered, and only outside a game.
    if (notification.isStartupNotification) return goToMatch(id);
    const bool isNew = isSomething(platform::member(*notification.payload, "newMatch"));
    if (isNew && !states_->inGame()) {
        afterLoads_->execute([self = self(this), id] { self->offerMatch(id); });
    }
}

void HandleNotificationData::offerMatch(const std::string& id) {
    const auto dialog = dialogs_->confirmWithKeys(
        "dialog.newMatchReady.body", "dialog.newMatchReady.cancel", "dialog.newMatchReady.confirm");
    dialog->events().listen(WindowResult::CONFIRMED, life_,
                            [self = self(this), id] { self->goToMatch(id); });
}

void HandleNotificationData::goToMatch(const std::string& id) {
    // A match that can't be opened now is dropped, not kept for later.
    if (pauseState_->paused() || !states_->started()) return;
    fastBus_->send(NotificationsEvent::RESUME_MATCH, {id, ServerName::MULTIPLAYER_SERVER});
}

}  // namespace quill
