#pragma once

#include <cstdint>

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Tournaments.h"

namespace quill {

class AchievementProgress;
class DialogPopupController;
class DraftGroupsModel;
class PopupSequenceController;
class RedeemCompleteDraft;
class SocketService;
class UserDraftModel;
class WindowController;

/// Shows how a match has changed the player's run, and takes the prize when that is over.
class DraftResultsReceiver : public BusDispatcher {
public:
    void postConstruct();

private:
    void onResult(const wire::DraftResult& result);
    void onWins(const wire::TournamentWins& news);
    void show(const wire::DraftResult& result);

    Inject<AchievementProgress> achievements_;
    Inject<DialogPopupController> dialogs_;
    Inject<DraftGroupsModel> groups_;
    Inject<PopupSequenceController> popups_;
    Inject<RedeemCompleteDraft> redeem_;
    Inject<SocketService> socket_;
    Inject<UserDraftModel> draft_;
    Inject<WindowController> windows_;
};

}  // namespace quill
