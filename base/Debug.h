#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace quill {

/// The debug log of one client.
class Debug {
public:
    /// Where the lines go; without it they are dropped.
    void writeTo(std::function<void(std::string_view line)> sink) { sink_ = std::move(sink); }

    void trace(std::string_view line) const {
        if (sink_) sink_(line);
    }
    void Log(std::string_view text) const { trace("Debug write: " + std::string(text)); }
    void stackTrace() const { trace(getStackTrace()); }
    static std::string getStackTrace();

private:
    std::function<void(std::string_view)> sink_;
};

}  // namespace quill
