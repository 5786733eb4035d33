#include "platform/data/CallStack.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>

#include <array>
#include <cstdlib>
#include <memory>

namespace platform {
namespace {

struct Trace {
    std::array<void*, 32> places;
    int count = 0;
};

thread_local Trace lastThrown;

std::string describe(void* place) {
    Dl_info info{};
    if (!dladdr(place, &info)) return fmt::format("{}", place);
    if (!info.dli_sname) {
        const auto offset =
            static_cast<const char*>(place) - static_cast<const char*>(info.dli_fbase);
        return fmt::format("{}+{:#x}", info.dli_fname, offset);
    }
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &status), std::free);
    return readable ? readable.get() : info.dli_sname;
}

std::string describe(const Trace& trace) {
    std::string text;
    // The innermost is the function that took the trace.
    for (int i = 1; i < trace.count; ++i) text += describe(trace.places[i]) + "\n";
    return text;
}

}  // namespace

std::string callStack() {
    Trace trace;
    trace.count = backtrace(trace.places.data(), trace.places.size());
    return describe(trace);
}

std::string thrownStack() { return describe(lastThrown); }

}  // namespace platform

// Every throw comes through here. When the exception is caught its stack is gone, so note it now.
extern "C" __attribute__((noreturn)) void __cxa_throw(void* thrown, std::type_info* type,
                                                      void (*destroy)(void*)) {
    using Throw = void (*)(void*, void*, void (*)(void*));
    static const auto original = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
    auto& trace = platform::lastThrown;
    trace.count = backtrace(trace.places.data(), trace.places.size());
    original(thrown, type, destroy);
    std::abort();
}
