#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class CMSSwitcher;
class DialogPopupController;

/// The server's shop is newer than this client's: the player is told and comes in again.
class ShowStoreOutOfDate : public BusDispatcher {
public:
    void execute();

private:
    Inject<CMSSwitcher> content_;
    Inject<DialogPopupController> dialogs_;
};

}  // namespace quill
