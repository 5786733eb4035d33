#pragma once

#include "base/BusListener.h"

namespace quill {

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

}  // namespace quill
