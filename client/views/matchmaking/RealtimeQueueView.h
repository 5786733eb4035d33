#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class StartRealTimeMatch;

/// Covers the screen while the player waits for an opponent, until one is found or the player has
/// waited enough.
class RealtimeQueueView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void showTime();
    void cancel();

    Inject<StartRealTimeMatch> match_;
    std::shared_ptr<platform::Text> time_;
};

}  // namespace quill
