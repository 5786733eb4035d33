#pragma once

#include <memory>

#include "base/FastEventBus.h"
#include "base/Inject.h"

namespace quill {

/// What is done each time an event comes: a new object for every event. A command that has to wait
/// (for a reply, a delay, a dialog) hands `self()` to whoever shall call it back, and lives as long
/// as somebody holds that.
template <class Data = Nothing>
class FastCommand : public std::enable_shared_from_this<FastCommand<Data>> {
public:
    virtual ~FastCommand() = default;

    /// `evtData` is the sender's own object and ends with the event.
    virtual void execute(Data& evtData) = 0;

protected:
    template <class Command>
    std::shared_ptr<Command> self(Command* command) {
        return std::shared_ptr<Command>(this->shared_from_this(), command);
    }

    Inject<FastEventBus> fastBus_;
};

}  // namespace quill
