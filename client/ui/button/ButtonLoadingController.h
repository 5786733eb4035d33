#pragma once

#include "base/Inject.h"

namespace quill {

class AnswerWait;
class Button;

/// Turns a button's spinner while what the button does waits for the answer of a server.
class ButtonLoadingController {
public:
    /// The button may be null.
    void beginButtonLoad(Button* button);
    void endButtonLoad(Button* button);

private:
    Inject<AnswerWait> wait_;
};

}  // namespace quill
