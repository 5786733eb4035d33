#pragma once

#include <string>
#include <vector>

#include "base/Injector.h"
#include "client/framework/app/FastCommandMap.h"

namespace quill {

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

/// The base of the classes that compose the client, one a module. Each does all its work in its
/// constructor: it names the objects that must exist from the start, the commands of events, and
/// the classes behind interfaces.
class AppConfiguration {
protected:
    explicit AppConfiguration(App& app) : app_(app) {}

    template <class Class>
    void selfStart() {
        app_.fastCommand().selfStart<Class>();
    }
    FastCommandMap& fastCommand() { return app_.fastCommand(); }
    Injector& injector() { return app_.injector(); }

private:
    App& app_;
};

}  // namespace quill
