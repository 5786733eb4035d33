#include "platform/app/Application.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <chrono>
#include <system_error>
#include <thread>

#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/data/CallStack.h"
#include "platform/data/Seconds.h"

namespace platform {
namespace {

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

int Application::run(std::function<void(double seconds)> frame) {
    double last = steadySeconds();
    double due = last;
    while (!runtime().exited) {
        pollEvents();
        if (runtime().exited) break;
        const double begin = steadySeconds();
        // What is a little late is caught up with, what is much too late is dropped.
        if (begin - due > period()) due = begin;
        guard([&] { frame(begin - last); });
        last = begin;
        restUntilAfter(due);
        due += period();
    }
    return 0;
}

double Application::period() { return 1.0 / std::max(1, runtime().frameRate); }

void Application::restUntilAfter(double frame) {
    while (!runtime().exited) {
        // Asked anew each time: what wakes the application also raises its frame rate.
        const double left = frame + period() - steadySeconds();
        if (left <= 0) return;
        if (stage().isActive()) {
            std::this_thread::sleep_for(std::chrono::duration<double>(left));
        } else {
            waitForEvents(left);
            pollEvents();
        }
    }
}

void Application::guard(const std::function<void()>& function) {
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
