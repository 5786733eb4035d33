#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class CallbackAfterLoads;
class DialogPopupController;
class ILocalStorage;
class PopupSequenceController;
class UnlocksStrategy;

/// Tells once on this device, whoever plays, that tournaments have opened.
class AlertPlayerOnUnlock : public BusDispatcher {
public:
    void postConstruct();

private:
    void checkTournament();
    void tell();

    Inject<CallbackAfterLoads> loads_;
    Inject<DialogPopupController> dialogs_;
    Inject<PopupSequenceController> popups_;
    Inject<ILocalStorage> storage_;
    Inject<UnlocksStrategy> unlocks_;
};

}  // namespace quill
