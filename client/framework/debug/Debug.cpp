#include "framework/debug/Debug.h"

#include <execinfo.h>

#include <array>
#include <cstdlib>
#include <memory>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(Debug)

std::string Debug::getStackTrace() {
    std::array<void*, 32> frames;
    const int count = backtrace(frames.data(), frames.size());
    const std::unique_ptr<char*, decltype(&std::free)> lines(
        backtrace_symbols(frames.data(), count), &std::free);
    std::string text;
    for (int i = 1; lines && i < count; ++i) text += std::string(lines.get()[i]) + "\n";
    return text;
}

}  // namespace client
