#pragma once

#include <string>

#include "base/Inject.h"

namespace quill {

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

}  // namespace quill
