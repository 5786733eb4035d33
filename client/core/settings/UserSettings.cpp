#include "client/core/settings/UserSettings.h"

#include "base/ServerLoaded.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/storage/ILocalStorage.h"
#include "client/framework/storage/ISafeLocalStorage.h"
#include "platform/app/NativeStage.h"
#include "platform/data/Json.h"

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
    // Who has never chosen keeps the window as the program was started.
    fullScreen_ = storage_->has(REPO, FULL_SCREEN)
                      ? isSomething(storage_->getData(REPO, FULL_SCREEN))
                      : stage_->isFullScreen();
    // A stored 0 reads as null, so only has() tells it from a missing one.
    unitFeedback_ = storage_->has(REPO, UNIT_FEEDBACK)
                        ? toWhole(storage_->getData(REPO, UNIT_FEEDBACK))
                        : UNIT_FEEDBACK_GLOW;
    send(UNIT_FEEDBACK_UPDATE);
    send(LOADED);
}

void UserSettings::setFullScreenMode(bool fullScreen) {
    fullScreen_ = fullScreen;
    storage_->setData(REPO, FULL_SCREEN, fullScreen);
}

void UserSettings::setUnitFeedback(std::int32_t style) {
    unitFeedback_ = style;
    storage_->setData(REPO, UNIT_FEEDBACK, style);
}

}  // namespace quill
