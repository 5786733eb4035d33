/*
 * Shows alerts and two-button questions through the window controller and returns the window, so
 * that the caller can listen for the answer. Only one question is on display: ask puts others into
 * waiting_, and onHidden brings up the next when one closes. Alerts don't queue; basic replaces
 * the open one. Once last_ is set, basic and ask return that window instead of opening another,
 * and onHidden reopens it whenever it is closed. Refusals and connection errors end in
 * basicWithTitle, with isDiskFull_ choosing the words.
 */
#include "client/controller/DialogPopupController.h"

#include <algorithm>

#include "base/Debug.h"
#include "client/controller/View.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "platform/app/NativeStage.h"

namespace quill {

INJECTABLE(DialogPopupController)

namespace {

constexpr const char* CANCEL = "common.cancel";
constexpr const char* CONTINUE = "common.continue";

DataMapPtr orNew(DataMapPtr data) { return data ? data : std::make_shared<DataMap>(); }

// Compares the wording only; other data, such as isLoss, makes no difference. A missing entry
// reads as empty, so a question asked by keys doesn't match one asked by texts.
bool asksTheSame(const DataMap& a, const DataMap& b) {
    constexpr const char* TEXTS[] = {"text",    "cancelText",    "confirmText",
                                     "textKey", "cancelTextKey", "confirmTextKey"};
    return std::all_of(std::begin(TEXTS), std::end(TEXTS),
                       [&](const char* key) { return a.text(key) == b.text(key); });
}

/// One answer must not be acted upon twice.
std::shared_ptr<View> askAnew(const std::shared_ptr<View>& question) {
    question->forgetResultListeners();
    return question;
}

}  // namespace

DataMapPtr DialogPopupController::loss() { return DataMap::with(IS_LOSS, true); }

void DialogPopupController::postConstruct() {
    // Before the fields, of which one may call an alert by the same key.
    constexpr int FIRST = 100;
    listen(WindowEvent::WAS_HIDDEN, &DialogPopupController::onHidden);
    stage_->listen(platform::StageEvent::KEY_DOWN, life_, this, &DialogPopupController::onKey,
                   FIRST);
}

std::shared_ptr<View> DialogPopupController::basic(const std::string& text, DataMapPtr data) {
    if (last_) return last_;
    data = orNew(std::move(data));
    data->set("text", text);
    // The old alert goes first, so that the new one opens with its own data.
    windows_->hideWindow(Windows::ALERT_DIALOG);
    return windows_->showWindow(Windows::ALERT_DIALOG, std::move(data));
}

std::shared_ptr<View> DialogPopupController::basicWithTitle(const std::string& title,
                                                            const std::string& text,
                                                            DataMapPtr data) {
    data = orNew(std::move(data));
    data->set("title", title);
    return basic(text, std::move(data));
}

std::shared_ptr<View> DialogPopupController::confirm(const std::string& text,
                                                     const std::string& cancelText,
                                                     const std::string& confirmText,
                                                     DataMapPtr data) {
    data = orNew(std::move(data));
    data->set("text", text)
        .set("cancelText", cancelText.empty() ? localeText(CANCEL) : cancelText)
        .set("confirmText", confirmText.empty() ? localeText(CONTINUE) : confirmText);
    return ask(std::move(data));
}

std::shared_ptr<View> DialogPopupController::confirmWithKeys(const std::string& textKey,
                                                             const std::string& cancelTextKey,
                                                             const std::string& confirmTextKey,
                                                             DataMapPtr data) {
    data = orNew(std::move(data));
    data->set("textKey", textKey)
        .set("cancelTextKey", cancelTextKey.empty() ? std::string(CANCEL) : cancelTextKey)
        .set("confirmTextKey", confirmTextKey.empty() ? std::string(CONTINUE) : confirmTextKey);
    return ask(std::move(data));
}

// last_ is still null while basic runs, so this alert does open. A second call gets the first
// window back and its text is dropped.
void DialogPopupController::last(const std::string& text) { last_ = basic(text); }

std::shared_ptr<View> DialogPopupController::ask(DataMapPtr data) {
    if (last_) return last_;
    if (!windows_->isShown(Windows::CONFIRM_DIALOG)) {
        return windows_->showWindow(Windows::CONFIRM_DIALOG, std::move(data));
    }
    // Called without data, this is the way to the window that is already open.
    const auto open = windows_->showWindow(Windows::CONFIRM_DIALOG);
    // A question on its way out can't be answered any more, so the same one asked again goes to
    // the queue.
    if (!open->isClosing() && asksTheSame(*open->externalData(), *data)) return askAnew(open);
    for (const auto& window : waiting_) {
        if (asksTheSame(*window->externalData(), *data)) return askAnew(window);
    }
    // Made but not shown: the caller can listen to it right away, and onHidden displays it when
    // its turn comes.
    waiting_.push_back(windows_->make(Windows::CONFIRM_DIALOG, std::move(data)));
    return waiting_.back();
}

void DialogPopupController::takeBack(const std::shared_ptr<View>& question) {
    std::erase(waiting_, question);
    // Without a parent the question isn't on display, and hiding by class would close somebody
    // else's.
    if (question->parent()) windows_->hideWindow(Windows::CONFIRM_DIALOG);
}

void DialogPopupController::onHidden(const WindowChange& change) {
    // Also what closes all windows, like a new screen, leaves the last word standing.
    const bool isAlert = change.c == Windows::ALERT_DIALOG || change.name == Windows::ALERT_DIALOG;
    if (last_ && isAlert) {
        // The same data goes into a new window, and last_ must follow it, or later callers would
        // get the closed one.
        last_ = windows_->showWindow(Windows::ALERT_DIALOG, last_->externalData());
    }
    // It was closed together with others: what waited would come up out of nowhere.
    if (change.name == Windows::CONFIRM_DIALOG) waiting_.clear();
    if (change.c != Windows::CONFIRM_DIALOG || waiting_.empty()) return;
    // Another question may have come up in the meantime; the queue then waits until that one
    // closes.
    if (windows_->isShown(Windows::CONFIRM_DIALOG)) return;
    const auto next = waiting_.front();
    // Off the queue before it is shown, so that it can't come up a second time.
    waiting_.pop_front();
    windows_->show(Windows::CONFIRM_DIALOG, next);
}

/// Who has entered something goes on with the same key.
void DialogPopupController::onKey(const platform::Key& key) {
    // A key held down repeats, and without this check it could close several alerts in a row.
    if (key.code != platform::KeyCode::RETURN || key.repeated || viewControl_->isLocked()) return;
    const auto window = windows_->top();
    if (window && window->name() == Windows::ALERT_DIALOG) windows_->goBackFromTop();
}

void DialogPopupController::refusal(std::span<const Refusal> texts, std::string_view error,
                                    const char* otherwise) {
    const auto known = std::ranges::find(texts, error, &Refusal::error);
    if (known == texts.end() && !otherwise) return connectionError();
    // For an unlisted error the title stays null, so the alert gets an empty title and only the
    // text of otherwise.
    const Refusal shown = known == texts.end() ? Refusal{error, otherwise} : *known;
    basicWithTitle(shown.title ? localeText(shown.title) : "", localeText(shown.text));
}

void DialogPopupController::connectionError() {
    debug_->stackTrace();
    // The keys become common.diskFull.title and common.diskFull.body while the flag is set, or the
    // same two under common.connectionError.
    const std::string reason = isDiskFull_ ? "common.diskFull" : "common.connectionError";
    basicWithTitle(localeText(reason + ".title"), localeText(reason + ".body"));
}

void DialogPopupController::diskFull() {
    constexpr double SECONDS = 60;
    isDiskFull_ = true;
    // Each report starts the 60 seconds over, so a second one after 40 seconds keeps the flag for
    // 100 in all.
    restart(SECONDS, &DialogPopupController::forgetDisk);
    connectionError();
}

void DialogPopupController::hideDialogs() {
    // Emptied before the windows are hidden, or onHidden could bring up the next question.
    waiting_.clear();
    windows_->hideWindow(Windows::ALERT_DIALOG);
    windows_->hideWindow(Windows::CONFIRM_DIALOG);
}

}  // namespace quill
