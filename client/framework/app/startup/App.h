#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <vector>

#include "framework/injector/Injector.h"

namespace client {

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

    using Configuration = std::function<void(App&)>;
    template <class Class>
    static Configuration configuration() {
        return [](App& app) { Class configured(app); };
    }

protected:
    /// Runs the configurations in order, then builds everything that must exist from the start.
    void startup(const std::vector<Configuration>& configurations, const std::string& os);

private:
    friend class AppConfiguration;

    Injector injector_;
    std::vector<std::string> missing_;
};

/// The application: the modules that every build has, after those of this build.
class MasterControlProgram : public App {
public:
    void start(const std::string& os, std::vector<Configuration> first,
               const std::vector<Configuration>& last = {});
};

}  // namespace client
