/*
 * Declares the popup that lists replays: init loads them, compose fills list_, and drawRow builds
 * a row with the help of ageOf and drawPlayer.
 */
#pragma once

#include "client/core/replays/Replays.h"
#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class DrawRankBadge;
class ReplayWatchedModel;
class ReplaysLoader;
class ServerClock;
class ShowReplay;
class TimerDisplay;

/// The matches that can be watched again; those that were are dimmed.
class ReplaysPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    std::shared_ptr<platform::DisplayObject> drawRow(const Replay& replay);
    std::string ageOf(const Replay& replay) const;
    // x is the left edge of the player's part within the row, on either side; isRight only mirrors
    // what is inside it.
    void drawPlayer(Group& row, const wire::ReplayPlayer& player, const char* ground, double x,
                    bool isRight);

    Inject<DrawRankBadge> badges_;
    Inject<ReplayWatchedModel> watched_;
    Inject<ReplaysLoader> loader_;
    Inject<ServerClock> date_;
    Inject<ShowReplay> show_;
    Inject<TimerDisplay> times_;
    List<Replay> list_;
};

}  // namespace quill
