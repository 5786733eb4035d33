#pragma once

#include <string>

#include "framework/injector/Inject.h"

namespace client {

class Debug;
class LocalConfig;

/// The client's build number.
class AppVersionModel {
public:
    void postConstruct();
    /// Empty when the packaged configuration has none.
    const std::string& get() const { return version_; }

private:
    Inject<LocalConfig> localConfig_;
    Inject<Debug> debug_;
    std::string version_;
};

}  // namespace client
