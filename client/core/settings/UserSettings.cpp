#include "client/core/settings/UserSettings.h"

#include <utility>

#include "base/ServerLoaded.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/storage/ILocalStorage.h"
#include "client/framework/storage/ISafeLocalStorage.h"
#include "platform/app/NativeStage.h"

namespace quill {

INJECTABLE(UserSettings)

namespace {

constexpr const char* UNIT_FEEDBACK = "unitFeedback";

}  // namespace

void UserSettings::postConstruct() {
    listen(UserEvent::CHANGED, &UserSettings::load);
    listen(UserEvent::READY, &UserSettings::load);
    listen(StorageEvent::STORAGE_READY, &UserSettings::load);
    load();
}

void UserSettings::load() {
    if (!storage_->isReady() || !safeStorage_->isReady()) return;
    if (!std::exchange(isLoaded_, true) && stage_->isFullScreen()) keepScreenMode();
    fullScreen_ = startedFull_.value_or(isSomething(storage_->getData(REPO, FULL_SCREEN)));
    // A stored 0 reads as null, so only has() tells it from a missing one.
    unitFeedback_ = storage_->has(REPO, UNIT_FEEDBACK)
                        ? toWhole(storage_->getData(REPO, UNIT_FEEDBACK))
                        : UNIT_FEEDBACK_GLOW;
    send(UNIT_FEEDBACK_UPDATE);
    send(LOADED);
}

void UserSettings::keepScreenMode() {
    fullScreen_ = stage_->isFullScreen();
    startedFull_ = fullScreen_;
}

void UserSettings::setFullScreenMode(bool fullScreen) {
    fullScreen_ = fullScreen;
    startedFull_.reset();
    storage_->setData(REPO, FULL_SCREEN, fullScreen);
}

void UserSettings::setUnitFeedback(std::int32_t style) {
    unitFeedback_ = style;
    storage_->setData(REPO, UNIT_FEEDBACK, style);
}

}  // namespace quill
