#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Result.h"

namespace platform {

/// What an event or a frame threw and nobody caught.
struct UncaughtError {
    int number = 0;  // where the system gave one
    std::string message;
    std::string stack;  // where it was thrown, one function a line
};

/// What the client asks of the system beside its window.
class Runtime {
public:
    virtual ~Runtime() = default;

    virtual std::string osName() const = 0;
    /// Two letters, as in "en".
    virtual std::string language() const = 0;
    /// Language and country, as in "en-US".
    virtual std::string locale() const = 0;

    /// Ends the application after the event that is being handled.
    virtual void exit() = 0;
    virtual void setFrameRate(int framesPerSecond) = 0;
    virtual void setKeepAwake(bool awake) = 0;

    /// Opens an http or https address in the player's browser; anything else is an error.
    virtual Done openAddress(const std::string& address) = 0;
    virtual Done openFile(const std::string& path) = 0;

    /// Where to send what went wrong without being caught; the application goes on.
    virtual void onUncaughtError(std::function<void(const UncaughtError& error)> handler) = 0;
};

/// Whether the text is an http or https address and nothing else.
bool isWebAddress(std::string_view address);

/// A runtime that only remembers what it was asked for.
class MemoryRuntime : public Runtime {
public:
    std::string osName() const override { return os; }
    std::string language() const override { return localeName.substr(0, 2); }
    std::string locale() const override { return localeName; }
    void exit() override { exited = true; }
    void setFrameRate(int framesPerSecond) override { frameRate = framesPerSecond; }
    void setKeepAwake(bool awake) override { keepAwake = awake; }
    Done openAddress(const std::string& address) override;
    Done openFile(const std::string& path) override;
    void onUncaughtError(std::function<void(const UncaughtError&)> handler) override {
        uncaughtError = std::move(handler);
    }

    std::string os = "Linux";
    std::string localeName = "en-US";
    bool exited = false;
    bool keepAwake = false;
    int frameRate = 60;
    std::vector<std::string> opened;
    std::function<void(const UncaughtError&)> uncaughtError;
    int uncaughtErrors = 0;
    std::string lastError;  // its message
};

}  // namespace platform
