#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class Button;

/// Locks the screen and turns a button's spinner while what the button does waits for a server.
class ButtonLoadingController : public BusDispatcher {
public:
    /// The button may be null.
    void beginButtonLoad(Button* button);
    void endButtonLoad(Button* button);
};

}  // namespace quill
