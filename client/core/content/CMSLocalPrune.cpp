/*
 * Removes stored content versions whose last access lies a week or more back, and does so at most
 * once a week, going by a time kept in the same storage.
 */
#include "client/core/content/CMSLocalPrune.h"

#include "base/FastEventBus.h"
#include "base/ServerLoaded.h"
#include "client/core/content/CMSStorageKeys.h"
#include "client/core/content/CMSVersionListLoader.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/tween/Clock.h"
#include "rules/state/content/CMSModel.h"

namespace quill {

INJECTABLE(CMSLocalPrune)

namespace Keys = CMSStorageKeys;

namespace {
constexpr double WEEK = 604'800'000;  // milliseconds
}

void CMSLocalPrune::execute() {
    if (millisecondsSince(Keys::PRUNE, Keys::LAST_PRUNE_TIME) < WEEK) return;
    // Stored before the work, so a run that breaks off is not repeated until a week later.
    storage_->setData(Keys::PRUNE, Keys::LAST_PRUNE_TIME, clock_->wallTime());
    // get() returns a copy, so remove() can shorten the stored list during the loop.
    for (const std::string& version : list_->get()) {
        if (isNeeded(version)) continue;
        storage_->remove(Keys::VERSION + version, Keys::DATA);
        storage_->remove(Keys::VERSION + version, Keys::ACCESS_TIME);
        list_->remove(version);
        fastBus_->send(CMSVersionEvent::DELETED, {version});
    }
}

bool CMSLocalPrune::isNeeded(const std::string& version) const {
    // The latest known version stays whatever its age, since a start without a server falls back
    // on it.
    return millisecondsSince(Keys::VERSION + version, Keys::ACCESS_TIME) < WEEK ||
           version == storage_->getAsString(Keys::INDEX, Keys::LATEST_KNOWN_VERSION);
}

// Since 1970 when the time was never kept.
double CMSLocalPrune::millisecondsSince(const std::string& repo, const char* key) const {
    // A version without an access time is thus old enough to go. A clock that was set back gives a
    // negative result, which counts as recent.
    return static_cast<double>(clock_->wallTime()) - toReal(storage_->getData(repo, key));
}

}  // namespace quill
