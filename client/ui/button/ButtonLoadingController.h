#pragma once

#include "controller/view/BusDispatcher.h"

namespace client {

class Button;

/// Locks the screen and turns a button's spinner while what the button does waits for a server.
class ButtonLoadingController : public BusDispatcher {
public:
    /// The button may be null.
    void beginButtonLoad(Button* button);
    void endButtonLoad(Button* button);
};

}  // namespace client
