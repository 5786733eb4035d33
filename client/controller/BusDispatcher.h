#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "client/controller/ScreenLockTracker.h"

namespace quill {

class LocalizationRepository;
class ViewController;

/// The base of the controllers that talk to the player: a BusListener with localised texts and at
/// most one hold on the shared screen lock.
class BusDispatcher : public BusListener {
protected:
    /// The text of the key, its "#*" placeholders filled in order.
    std::string localeText(std::string_view key, const std::vector<std::string>& values = {}) const;

    /// Takes one count of the shared screen lock, unless this object holds one; true when it took
    /// one.
    bool beginLoadingForThis(Lock why = Lock::WAIT);
    /// Gives the count back, if any; true when it gave one back.
    bool endLoadingForThis();

    /// Runs a chain of steps that ends with this object. An error is reported and ends the chain;
    /// `over` is called all the same.
    void run(Chain<> chain, Done over = {}) { run(life_, std::move(chain), std::move(over)); }
    /// The same for a chain that can be given up.
    void run(const platform::Lifetime& life, Chain<> chain, Done over = {});
    /// Runs it before a locked screen. False, and nothing, while another one is under way.
    bool runAlone(Chain<> chain);

    Inject<LocalizationRepository> localization_;
    Inject<ViewController> viewControl_;

private:
    void forgetStaleLock();

    std::shared_ptr<ScreenLockTracker> lock_;
    Lock why_ = Lock::WAIT;
};

}  // namespace quill
