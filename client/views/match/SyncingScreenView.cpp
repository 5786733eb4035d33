#include "client/views/match/SyncingScreenView.h"

#include "client/controller/WindowController.h"
#include "client/ui/Presets.h"
#include "rules/match/RealtimeEvent.h"

namespace quill {

INJECTABLE(SyncingScreenView)

namespace {

constexpr std::size_t MOST_DOTS = 3;
constexpr double BETWEEN_DOTS = 0.5;  // seconds
constexpr double FIRST_LOOK = 1.5;

}  // namespace

void SyncingScreenView::compose() {
    fadeIn(Fades::SYNCING_SCREEN);
    addShroud(Shrouds::SYNCING_SCREEN);
    centre(addImage("loading_banner"));
    text_ = centre(addText(localeText("syncing") + "...", 0, 0, {.size = 48}));
    after(FIRST_LOOK, &SyncingScreenView::showDots, std::size_t{0});
    listen(RealtimeEvent::RESYNC_COMPLETE, &SyncingScreenView::close);
}

void SyncingScreenView::showDots(std::size_t count) {
    text_->setText(localeText("syncing") + std::string(count, '.'));
    after(BETWEEN_DOTS, &SyncingScreenView::showDots, (count + 1) % (MOST_DOTS + 1));
}

void SyncingScreenView::close() {
    fadeOut(Fades::SYNCING_SCREEN_OUT, [this] { windows_->hideWindow<SyncingScreenView>(); });
}

}  // namespace quill
