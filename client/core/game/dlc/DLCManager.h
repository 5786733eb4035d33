#pragma once

#include "controller/view/BusDispatcher.h"

namespace client {

class DialogPopupController;

/// Keeps the files of the content complete on this device, and tells the player when there is no
/// room for them.
class DLCManager : public BusDispatcher {
public:
    void postConstruct();

    /// Whether every file of the current content is there. So far the content names none.
    bool isComplete() const { return true; }

private:
    void onStorageError();

    Inject<DialogPopupController> dialogs_;
};

}  // namespace client
