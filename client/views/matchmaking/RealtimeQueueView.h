#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace platform {
class Random;
}

namespace quill {

class LocalizedCMSText;
class MetaGameConfig;
class PlatformConstants;
class StartRealTimeMatch;
class TimerDisplay;

/// Covers the screen while the player waits for an opponent, until one is found or the player has
/// waited enough.
class RealtimeQueueView : public SpecialPopupView {
public:
    void cancel();

protected:
    void init() override;
    void compose() override;
    void goBack() override { cancel(); }

private:
    /// The player waits for anybody, not for a friend.
    bool isForAnybody() const;
    /// What shortens the wait: a piece of advice, or what is going on.
    std::string body();
    void showTime();

    Inject<LocalizedCMSText> contentTexts_;
    Inject<MetaGameConfig> config_;
    Inject<PlatformConstants> platform_;
    Inject<StartRealTimeMatch> match_;
    Inject<TimerDisplay> times_;
    Inject<platform::Random> random_;
    std::shared_ptr<platform::Text> time_;
};

}  // namespace quill
