#pragma once

#include <deque>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "client/controller/BusDispatcher.h"
#include "client/controller/DataMap.h"

namespace platform {
class NativeStage;
struct Key;
}  // namespace platform

namespace quill {

class Debug;
class View;
class WindowController;
struct WindowChange;

/// The alert, the question with two buttons, and the standard alert of a lost connection. Whoever
/// asks listens to the window that comes back.
class DialogPopupController : public BusDispatcher {
public:
    /// For the data of a question: who confirms loses something, so that button is red, and green
    /// the one that keeps everything.
    static constexpr const char* IS_LOSS = "isLoss";
    static DataMapPtr loss();

    /// For the data of a question: the answer may wait. A tap beside it or a key for going back
    /// only closes it then; otherwise the key means the button that cancels.
    static constexpr const char* MAY_WAIT = "closeOnTapShroud";

    /// For the data of an alert: the words on a button below the text. Who taps it confirms.
    static constexpr const char* WAY_ON = "wayOn";

    void postConstruct();

    /// Replaces an open alert.
    std::shared_ptr<View> basic(const std::string& text, DataMapPtr data = {});
    std::shared_ptr<View> basicWithTitle(const std::string& title, const std::string& text,
                                         DataMapPtr data = {});

    /// The last word: no other dialog comes after it.
    void last(const std::string& text);

    /// While another question is open, this one waits until that is answered. The same question
    /// again is the open one, unless that is on its way out; it answers whoever has asked last.
    std::shared_ptr<View> confirm(const std::string& text, const std::string& cancelText = {},
                                  const std::string& confirmText = {}, DataMapPtr data = {});
    std::shared_ptr<View> confirmWithKeys(const std::string& textKey,
                                          const std::string& cancelTextKey = {},
                                          const std::string& confirmTextKey = {},
                                          DataMapPtr data = {});

    /// Nobody needs the answer any more.
    void takeBack(const std::shared_ptr<View>& question);

    /// What the player reads when a server refuses something, by its word for the reason.
    struct Refusal {
        std::string_view error;
        const char* text;
        const char* title = nullptr;
    };
    /// For other reasons there is a text, or else the line is to blame.
    void refusal(std::span<const Refusal> texts, std::string_view error,
                 const char* otherwise = nullptr);
    void connectionError();
    /// The server can keep nothing more. That is also the reason of what fails in the next minute.
    void diskFull();
    bool knowsDiskFull() const { return isDiskFull_; }
    /// Closes what is open and drops the questions that wait.
    void hideDialogs();

private:
    std::shared_ptr<View> ask(DataMapPtr data);
    void forgetDisk() { isDiskFull_ = false; }
    void onHidden(const WindowChange& change);
    void onKey(const platform::Key& key);

    Inject<WindowController> windows_;
    Inject<platform::NativeStage> stage_;
    Inject<Debug> debug_;
    std::deque<std::shared_ptr<View>> waiting_;
    std::shared_ptr<View> last_;
    bool isDiskFull_ = false;
};

}  // namespace quill
