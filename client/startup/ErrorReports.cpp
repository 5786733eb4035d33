/*
 * Gathers errors from three sources: two events on the bus and the runtime's hook for uncaught
 * errors. All three meet in dispatchError, which drops unwanted or too frequent texts and sends
 * the rest as a request. A fatal error also leads to a final dialog and a locked screen, which
 * appear when the report is done with or after a time limit, whichever comes first. The list of
 * recent reports and the crashed_ flag are the state that the calls share.
 */
#include "client/startup/ErrorReports.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/Debug.h"
#include "base/LoggedError.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/ScreenLockTracker.h"
#include "client/controller/ViewController.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/config/Config.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/http/RemoteRequestService.h"
#include "platform/app/Runtime.h"
#include "platform/data/Json.h"
#include "platform/tween/Clock.h"
#include "wire/messages/Api.h"

namespace quill {

INJECTABLE(ErrorReports)

namespace {

constexpr const char* FALLBACK_VERSION = "1526";
// The longest that a fatal error waits for its report before the player is told.
constexpr double LONGEST_REPORT = 10;  // seconds
// Seconds for which an accepted report counts, both against its equals and against the total.
constexpr double BETWEEN_EQUALS = 10;
constexpr std::size_t MOST_REPORTS = 10;  // in that time
// The server reads no long addresses, and this one holds the text.
constexpr std::size_t LONGEST_TEXT = 2000;

// Failures of the player's machine, about which the server can do nothing.
constexpr std::string_view IGNORED[] = {
    "loading localization file failed",
    "No space left on device",
    "Read-only file system",
    "Permission denied",
    "Too many open files",
    "Cannot allocate memory",
    "std::bad_alloc",
    "the picture is too large for this GPU",
};

}  // namespace

// The runtime may outlive this object, so its callback is wrapped in life_.guard and does nothing
// once the object is gone.
void ErrorReports::postConstruct() {
    listen(LOG_ERROR, &ErrorReports::onLogError);
    listen(FATAL_ERROR, &ErrorReports::onFatalError);
    runtime_->onUncaughtError(
        life_.guard([this](const platform::UncaughtError& error) { onUncaught(error); }));
}

void ErrorReports::onLogError(const LoggedError& error) {
    debug_->Log("Log error " + error.message);
    dispatchError(error.message);
}

void ErrorReports::onFatalError(const LoggedError& error) {
    debug_->Log("Fatal error " + error.message);
    // Once the final dialog has been shown, further fatal errors are logged and go no further.
    if (crashed_) return;
    // The player learns of it also when the report gets stuck on its way.
    const auto show = [this, shown = std::make_shared<bool>(false)] {
        if (!std::exchange(*shown, true)) showFatalAlert();
    };
    // Set before the report goes out, because dispatchError may call show at once. Timer and
    // report both hold the same function, and the shared flag lets only the first of them through.
    tweener_->timer(LONGEST_REPORT, life_, show);
    dispatchError(error.message + " ------ " + error.stack, show);
}

void ErrorReports::showFatalAlert() {
    crashed_ = true;
    dialogs_->last("Something has torn this page. Please start the game again!");
    viewControl_->getScreenLockObject()->lock();
}

void ErrorReports::onUncaught(const platform::UncaughtError& error) {
    debug_->Log("Uncaught error " + error.message);
    // Tests the bare message before the longer text is put together. dispatchError tests again, on
    // the text with number and stack.
    if (!allowMessage(error.message)) return;
    dispatchError(fmt::format("Uncaught error {} {}    ------     {}", error.number, error.message,
                              error.stack));
}

bool ErrorReports::allowMessage(std::string_view text) const {
    // Beta builds report everything, the failures of the player's machine included.
    if (config_->beta) return true;
    for (const auto pattern : IGNORED) {
        if (text.find(pattern) != std::string_view::npos) return false;
    }
    return true;
}

// Says whether to drop the text, and records it if not. Dropped texts are not recorded, so they
// don't prolong the wait: an error in every frame from second 0 is sent at 0, again at 10, then at
// 20. Ten different texts within ten seconds use up the allowance, and an eleventh is dropped
// whatever it says.
bool ErrorReports::isTooMuch(const std::string& text) {
    const double now = clock_->seconds();
    std::erase_if(latest_, [now](const Report& old) { return now >= old.at + BETWEEN_EQUALS; });
    if (latest_.size() >= MOST_REPORTS || std::ranges::count(latest_, text, &Report::text)) {
        return true;
    }
    latest_.push_back({text, now});
    return false;
}

void ErrorReports::dispatchError(const std::string& text, std::function<void()> afterwards) {
    // The order matters: an ignored text must not reach isTooMuch, where it would take one of the
    // ten places. A dropped report still runs afterwards, or a fatal error would show its dialog
    // only when the timer ends.
    if (!allowMessage(text) || isTooMuch(text)) {
        if (afterwards) afterwards();
        return;
    }
    const auto report = std::make_shared<RemoteRequest>(wire::Api::ERROR_REPORT);
    report->vars["message"] = text.substr(0, LONGEST_TEXT);
    report->vars["version"] =
        appVersion_->get().empty() ? FALLBACK_VERSION : appVersion_->get().c_str();
    // The player has done nothing that a dialog about the connection would explain.
    report->noFailDispatch = true;
    // Failure and answer both lead to afterwards, and both are guarded, since the request may
    // finish after this object has gone.
    if (afterwards) report->onFail = life_.guard(afterwards);
    requests_->get(report, life_.guard([this, afterwards](const json::value& reply) {
        debug_->trace(platform::writeJson(reply));
        if (afterwards) afterwards();
    }));
}

}  // namespace quill
