#include "platform/app/Runtime.h"

#include <algorithm>

namespace platform {

bool isWebAddress(std::string_view address) {
    const bool web = address.starts_with("http://") || address.starts_with("https://");
    return web &&
           std::ranges::none_of(address, [](unsigned char c) { return c <= ' ' || c == 127; });
}

Done MemoryRuntime::openAddress(const std::string& address) {
    if (!isWebAddress(address)) return Error{"Not an address for the browser: " + address};
    opened.push_back(address);
    return done();
}

Done MemoryRuntime::openFile(const std::string& path) {
    opened.push_back(path);
    return done();
}

}  // namespace platform
