#include "platform/app/FrameLoop.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <chrono>
#include <system_error>
#include <thread>

#include "platform/app/NativeStage.h"
#include "platform/data/CallStack.h"

namespace platform {
namespace {

double now() {
    const auto time = std::chrono::steady_clock::now().time_since_epoch();
    return std::chrono::duration<double>(time).count();
}

UncaughtError describeCurrent() {
    UncaughtError error;
    error.stack = thrownStack();
    try {
        throw;
    } catch (const std::system_error& thrown) {
        error.number = thrown.code().value();
        error.message = thrown.what();
    } catch (const std::exception& thrown) {
        error.message = thrown.what();
    } catch (...) {
        error.message = "Something that is no exception was thrown.";
    }
    return error;
}

}  // namespace

int FrameLoop::run(std::function<void(double seconds)> frame) {
    double last = now();
    double due = last;
    while (!runtime().exited) {
        pollEvents();
        if (runtime().exited) break;
        const double begin = now();
        // What is a little late is caught up with, what is much too late is dropped.
        if (begin - due > period()) due = begin;
        guard([&] { frame(begin - last); });
        last = begin;
        restUntilAfter(due);
        due += period();
    }
    return 0;
}

double FrameLoop::period() { return 1.0 / std::max(1, runtime().frameRate); }

void FrameLoop::restUntilAfter(double frame) {
    while (!runtime().exited) {
        // Asked anew each time: what wakes the application also raises its frame rate.
        const double left = frame + period() - now();
        if (left <= 0) return;
        if (stage().isActive()) {
            std::this_thread::sleep_for(std::chrono::duration<double>(left));
        } else {
            waitForEvents(left);
            pollEvents();
        }
    }
}

void FrameLoop::guard(const std::function<void()>& function) {
    try {
        function();
    } catch (...) {
        const UncaughtError error = describeCurrent();
        // One that comes with every frame fills no log.
        if (error.message != runtime().lastError) {
            spdlog::error("Uncaught: {}\n{}", error.message, error.stack);
        }
        runtime().lastError = error.message;
        ++runtime().uncaughtErrors;
        try {
            if (runtime().uncaughtError) runtime().uncaughtError(error);
        } catch (const std::exception& again) {
            spdlog::error("The handler for uncaught errors failed too: {}", again.what());
        }
    }
}

}  // namespace platform
