#pragma once

#include "controller/bus/BusListener.h"

namespace client {

/// Decides who has won, and ends the match.
class VictoryManager : public BusListener {
public:
    void postConstruct();
    /// Whether the match is over; tells the bus when it ends.
    bool checkForVictor();
    bool finalized() const;
};

}  // namespace client
