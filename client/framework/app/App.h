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

    /// Start singletons and commands that aren't built yet.
    const std::vector<std::string>& missing() const { return missing_; }

private:
    friend class AppConfiguration;

    Injector injector_;
    std::vector<std::string> missing_;
};

}  // namespace quill
