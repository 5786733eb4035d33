#pragma once

#include "controller/bus/FastCommand.h"
#include "controller/bus/MenuEvent.h"

namespace platform {
class Runtime;
}

namespace client {

class Debug;

/// Opens an address in the player's browser.
class OpenExternalURL : public FastCommand<ExternalURL> {
public:
    void execute(ExternalURL& evtData) override;

private:
    Inject<platform::Runtime> runtime_;
    Inject<Debug> debug_;
};

}  // namespace client
