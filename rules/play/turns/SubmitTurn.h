#pragma once

#include "base/BusListener.h"

namespace quill {

class CurrentPlayer;
class InRealtimeMatchStrategy;

/// Queues the end of the player's turn behind all else that they want done.
class SubmitTurn : public BusListener {
public:
    /// The timer does it for players whose time is over.
    void submit(bool fromTimer = false);

private:
    Inject<CurrentPlayer> player_;
    Inject<InRealtimeMatchStrategy> live_;
};

}  // namespace quill
