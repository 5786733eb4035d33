#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

/// Locks the screen until a server has answered. Whoever can't wait for that may go on: nothing
/// more is sent then, and what the server has heard already comes true all the same.
class AnswerWait : public BusDispatcher {
public:
    /// The player has gone on.
    static constexpr Event<> LEFT{"AnswerWait.LEFT"};

    void begin();
    void end();
    bool isOn() const { return isOn_; }
    void leave();

private:
    bool isOn_ = false;
};

}  // namespace quill
