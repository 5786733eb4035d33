#pragma once

#include <sys/types.h>

#include "platform/app/Runtime.h"

namespace platform {

/// The runtime of a desktop: it remembers what it was asked for, and does it.
class SystemRuntime : public MemoryRuntime {
public:
    SystemRuntime();
    ~SystemRuntime() override;

    void setKeepAwake(bool awake) override;
    Done openAddress(const std::string& address) override;
    Done openFile(const std::string& path) override;

private:
    Done openWithDesktop(const std::string& what);
    void forgetEnded();

    std::vector<pid_t> started_;
};

/// "de-DE" for an environment that says "de_DE.UTF-8"; "en-US" for one that says nothing.
std::string localeOf(const char* variable);

}  // namespace platform
