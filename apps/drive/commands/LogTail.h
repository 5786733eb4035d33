#pragma once

#include <spdlog/sinks/base_sink.h>

#include <mutex>
#include <string>
#include <vector>

namespace apps {

/// Keeps what the client wrote into its log until somebody reads it.
class LogTail : public spdlog::sinks::base_sink<std::mutex> {
public:
    const std::vector<std::string>& lines() const { return lines_; }
    std::vector<std::string> take() { return std::exchange(lines_, {}); }

protected:
    void sink_it_(const spdlog::details::log_msg& message) override {
        constexpr std::size_t LONGEST = 10000;
        if (lines_.size() == LONGEST) lines_.erase(lines_.begin());
        lines_.emplace_back(message.payload.begin(), message.payload.end());
    }
    void flush_() override {}

private:
    std::vector<std::string> lines_;
};

}  // namespace apps
