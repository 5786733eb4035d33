#include "server/machine/ThriftySink.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <string>

namespace server {

namespace {

// Date, level and name, and a little room, so that lines come back in bunches.
constexpr std::size_t BESIDES = 60;
constexpr double ROOM = 4 << 10;

}  // namespace

void ThriftySink::sink_it_(const spdlog::details::log_msg& message) {
    const std::chrono::duration<double> passed = message.time - std::exchange(last_, message.time);
    left_ = std::min(left_ + std::max(passed.count(), 0.0) * BYTES_A_SECOND, MOST_AT_ONCE);
    if (left_ < (leftOut_ > 0 ? ROOM : 0)) {
        ++leftOut_;
        return;
    }
    if (leftOut_ > 0) {
        const std::string text = fmt::format("{} lines were left out", std::exchange(leftOut_, 0));
        sink_->log({message.time, {}, message.logger_name, spdlog::level::warn, text});
    }
    left_ -= double(message.payload.size() + BESIDES);
    sink_->log(message);
}

}  // namespace server
