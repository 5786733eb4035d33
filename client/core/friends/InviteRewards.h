#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class DialogPopupController;
class Received;
class ShowRewardsFromServer;
class TapPause;

/// Tells the player that somebody whom they have invited plays now.
class InviteRewards : public BusDispatcher {
public:
    void postConstruct();

private:
    void onInviteAccepted(const Received& reward);

    Inject<DialogPopupController> dialogs_;
    Inject<ShowRewardsFromServer> rewards_;
    Inject<TapPause> pause_;
};

}  // namespace quill
