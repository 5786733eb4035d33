#pragma once

#include <memory>
#include <utility>

#include "base/Chain.h"

namespace quill {

/// Starts something that calls back with a value, and waits for it: `co_await
/// answerOf<bool>([&](auto done) { … })`. When nobody can call any more, that is an empty one.
template <class Result, class Start>
Chain<Result> answerOf(Start start) {
    const auto result = std::make_shared<Result>();
    co_await answered([&](Done done) {
        start([result, done = std::move(done)](Result value) {
            *result = std::move(value);
            done();
        });
    });
    co_return std::move(*result);
}

}  // namespace quill
