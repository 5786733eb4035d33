#pragma once

#include "controller/bus/BusListener.h"

namespace client {

class CurrentPlayer;
class InRealtimeMatchStrategy;
class IsTutorialStrategy;
class NuxModel;
struct TurnSubmit;

/// Queues the end of the player's turn behind all else that they want done.
class SubmitTurn : public BusListener {
public:
    void postConstruct();

private:
    void submit(const TurnSubmit& request);

    Inject<CurrentPlayer> player_;
    Inject<InRealtimeMatchStrategy> live_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<NuxModel> nux_;
};

}  // namespace client
