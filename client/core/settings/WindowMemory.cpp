#include "client/core/settings/WindowMemory.h"

#include "base/ServerLoaded.h"
#include "client/core/settings/UserSettings.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/app/NativeStage.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(WindowMemory)

namespace {

constexpr const char* WINDOW = "window";
constexpr const char* WIDTH = "width";
constexpr const char* HEIGHT = "height";
constexpr const char* MAXIMIZED = "maximized";

}  // namespace

void WindowMemory::postConstruct() {
    stage_->listen(platform::StageEvent::RESIZED, life_, this, &WindowMemory::onResized);
}

void WindowMemory::restore() {
    const json::value kept = storage_->getData(UserSettings::REPO, WINDOW);
    const int width = toWhole(platform::member(kept, WIDTH));
    const int height = toWhole(platform::member(kept, HEIGHT));
    if (width > 0 && height > 0) {
        stage_->resizeWindow(width, height);
        stage_->centreWindow();
    }
    if (isSomething(platform::member(kept, MAXIMIZED))) stage_->maximizeWindow();
}

void WindowMemory::onResized() {
    constexpr double AT_REST = 1;  // second
    restart(AT_REST, &WindowMemory::keep);
}

void WindowMemory::keep() {
    if (stage_->isFullScreen()) return;
    json::value window = storage_->getData(UserSettings::REPO, WINDOW);
    if (!window.is_object()) window = json::object();
    json::object& kept = window.get_object();
    kept[MAXIMIZED] = stage_->isMaximized();
    // A maximised window goes back to its own size.
    if (!stage_->isMaximized()) {
        kept[WIDTH] = stage_->width();
        kept[HEIGHT] = stage_->height();
    }
    storage_->setData(UserSettings::REPO, WINDOW, std::move(window));
}

}  // namespace quill
