#pragma once

#include "base/BusListener.h"

namespace quill {

/// Asks for push notifications the first time in a run that the player comes to where they help.
class RequestNotificationsOnStartup : public BusListener {
public:
    void execute();

private:
    bool asked_ = false;
};

}  // namespace quill
