/*
 * Gives controllers localised texts, a single hold on the shared screen lock, and chains of steps
 * whose errors are logged. lock_ records the hold and is compared with the view controller's
 * active locker before each use, so a hold from before a reset is neither kept nor given back.
 */
#include "client/controller/BusDispatcher.h"

#include "base/LoggedError.h"
#include "client/controller/ViewController.h"
#include "client/framework/localization/LocalizationRepository.h"

namespace quill {

std::string BusDispatcher::localeText(std::string_view key,
                                      const std::vector<std::string>& values) const {
    return localization_->getText(key, values);
}

bool BusDispatcher::beginLoadingForThis(Lock why) {
    forgetStaleLock();
    if (lock_) return false;
    lock_ = viewControl_->getScreenLockObject();
    why_ = why;
    lock_->lock(why);
    return true;
}

bool BusDispatcher::endLoadingForThis() {
    forgetStaleLock();
    if (!lock_) return false;
    // Cleared before the unlock, and given back for the reason it was taken, so that the tracker's
    // count of waits balances.
    std::exchange(lock_, nullptr)->unlock(why_);
    return true;
}

// A reset of the locks voids the count that this object still remembers.
void BusDispatcher::forgetStaleLock() {
    if (!viewControl_->isActiveLocker(lock_.get())) lock_.reset();
}

void BusDispatcher::run(const platform::Lifetime& life, Chain<> chain, Done over) {
    ChainRun::start(std::move(chain), life, *tweener_, [this, over](std::exception_ptr error) {
        try {
            if (error) std::rethrow_exception(error);
        } catch (const std::exception& exception) {
            send(LOG_ERROR, {.message = exception.what()});
        }
        if (over) over();
    });
}

bool BusDispatcher::runAlone(Chain<> chain) {
    if (!beginLoadingForThis()) return false;
    // The hold is given back when the chain is over, also after a logged error.
    run(std::move(chain), [this] { endLoadingForThis(); });
    return true;
}

}  // namespace quill
