#pragma once

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class DialogPopupController;
class SocketService;

/// Tells the player when the server couldn't keep what nobody waits for, such as a move.
class DiskFullReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onFull(const platform::Message& message);

    Inject<DialogPopupController> dialogs_;
    Inject<SocketService> socket_;
};

}  // namespace quill
