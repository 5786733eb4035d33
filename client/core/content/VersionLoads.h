#pragma once

#include <functional>
#include <set>
#include <string>

#include "base/Inject.h"

namespace quill {

class CMSLoader;
class FastEventBus;

/// The versions that one object has loaded; each is announced once. A part of that object.
class VersionLoads {
public:
    /// An empty version needs no loading.
    void load(const std::string& version, std::function<void(bool success)> callback);

private:
    Inject<CMSLoader> loader_;
    Inject<FastEventBus> fastBus_;
    std::set<std::string> loaded_;
};

}  // namespace quill
