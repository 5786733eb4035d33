#pragma once

#include <string>
#include <vector>

#include "client/framework/app/App.h"
#include "client/startup/StartupConfig.h"

namespace quill {

template <class Class>
Configuration configuration() {
    return [](App& app) { Class configured(app); };
}

/// The application: the modules that every build has, after those of this build.
class MasterControlProgram : public App {
public:
    /// Runs the configurations in order, then builds everything that must exist from the start.
    void start(const std::string& os, const std::vector<Configuration>& ofThisBuild);
};

}  // namespace quill
