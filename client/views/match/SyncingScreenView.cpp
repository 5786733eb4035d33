#include "client/views/match/SyncingScreenView.h"

#include "client/controller/WindowController.h"
#include "client/ui/Presets.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

INJECTABLE(SyncingScreenView)

void SyncingScreenView::compose() {
    fadeIn(Fades::SYNCING_SCREEN);
    addShroud(Shrouds::SYNCING_SCREEN);
    centre(addImage("loading_banner"));
    const auto text = centre(addText(localeText("syncing") + "...", 0, 0, {.size = 48}));
    sayWithDots(localeText("syncing"),
                [&text = *text](const std::string& words) { text.setText(words); });
    listen(RealtimeEvent::RESYNC_COMPLETE, &SyncingScreenView::close);
}

void SyncingScreenView::close() {
    fadeOut(Fades::SYNCING_SCREEN_OUT, [this] { windows_->hideWindow<SyncingScreenView>(); });
}

}  // namespace quill
