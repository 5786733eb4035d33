#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"

namespace platform {
class Clock;
class Runtime;
struct UncaughtError;
}  // namespace platform

namespace quill {

class AppVersionModel;
class Config;
class Debug;
class DialogPopupController;
class RemoteRequestService;
class ViewController;
struct LoggedError;

/// Reports to the server what went wrong: handled failures, errors that nobody caught, and those
/// after which the game can't go on.
class ErrorReports : public BusListener {
public:
    void postConstruct();

private:
    void onLogError(const LoggedError& error);
    void onFatalError(const LoggedError& error);
    void onUncaught(const platform::UncaughtError& error);
    bool allowMessage(std::string_view text) const;
    /// An error of every frame is told of once in a while, also when its text changes.
    bool isTooMuch(const std::string& text);
    /// `afterwards` runs when the report is answered, can't be sent, or isn't wanted.
    void dispatchError(const std::string& text, std::function<void()> afterwards = {});
    void showFatalAlert();

    Inject<platform::Clock> clock_;
    Inject<platform::Runtime> runtime_;
    Inject<AppVersionModel> appVersion_;
    Inject<Config> config_;
    Inject<Debug> debug_;
    Inject<DialogPopupController> dialogs_;
    Inject<RemoteRequestService> requests_;
    Inject<ViewController> viewControl_;
    bool crashed_ = false;

    struct Report {
        std::string text;
        double at;  // seconds since the start
    };
    std::vector<Report> latest_;
};

}  // namespace quill
