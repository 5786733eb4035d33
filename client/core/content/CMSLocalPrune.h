#pragma once

#include <string>

#include "base/Inject.h"

namespace platform {
class Clock;
}

namespace quill {

class CMSVersionListLoader;
class FastEventBus;
class ILocalStorage;

/// Once a week, removes the content versions from the device that weren't used for a week.
class CMSLocalPrune {
public:
    void execute();

private:
    bool isNeeded(const std::string& version) const;
    double millisecondsSince(const std::string& repo, const char* key) const;

    Inject<CMSVersionListLoader> list_;
    Inject<ILocalStorage> storage_;
    Inject<FastEventBus> fastBus_;
    Inject<platform::Clock> clock_;
};

}  // namespace quill
