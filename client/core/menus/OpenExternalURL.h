#pragma once

#include "client/controller/MenuEvent.h"
#include "client/framework/app/FastCommand.h"

namespace platform {
class Runtime;
}

namespace quill {

class Debug;

/// Opens an address in the player's browser.
class OpenExternalURL : public FastCommand<ExternalURL> {
public:
    void execute(ExternalURL& evtData) override;

private:
    Inject<platform::Runtime> runtime_;
    Inject<Debug> debug_;
};

}  // namespace quill
