#pragma once

#include <spdlog/sinks/base_sink.h>

#include <cstdint>
#include <memory>
#include <mutex>
#include <utility>

namespace server {

/// Hands on what is logged, as long as that isn't more than a disk can bear: strangers make up much
/// of it.
class ThriftySink : public spdlog::sinks::base_sink<std::mutex> {
public:
    explicit ThriftySink(spdlog::sink_ptr sink) : sink_(std::move(sink)) {}

    static constexpr double MOST_AT_ONCE = 16 << 20;  // bytes
    static constexpr double BYTES_A_SECOND = 1 << 10;

protected:
    void sink_it_(const spdlog::details::log_msg& message) override;
    void flush_() override { sink_->flush(); }

private:
    const spdlog::sink_ptr sink_;
    double left_ = MOST_AT_ONCE;
    spdlog::log_clock::time_point last_ = spdlog::log_clock::now();
    std::uint64_t leftOut_ = 0;
};

}  // namespace server
