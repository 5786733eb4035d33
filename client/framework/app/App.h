#pragma once

#include <string>
#include <vector>

#include "base/Injector.h"

namespace quill {

class FastCommandMap;

/// One client: its injector and its commands, composed by module configurations.
class App {
public:
    App();
    virtual ~App();

    Injector& injector() { return injector_; }
    /// Building it builds the bus, the texts and the view controller with it.
    FastCommandMap& fastCommand();

private:
    Injector injector_;
};

}  // namespace quill
