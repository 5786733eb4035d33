#pragma once

#include "base/BusListener.h"

namespace quill {

class ILocalStorage;
class UnlocksStrategy;

/// Notes once on this device, whoever plays, that tournaments have opened.
class AlertPlayerOnUnlock : public BusListener {
public:
    void postConstruct();

private:
    void checkTournament();

    Inject<ILocalStorage> storage_;
    Inject<UnlocksStrategy> unlocks_;
};

}  // namespace quill
