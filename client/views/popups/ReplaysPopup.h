#pragma once

#include "core/game/replays/live/Replay.h"
#include "ui/list/List.h"
#include "views/popups/SpecialPopupView.h"

namespace client {

class ReplayWatchedModel;
class ReplaysLoader;
class ShowReplay;

/// The matches that can be watched again; those that were are dimmed.
class ReplaysPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    std::shared_ptr<platform::DisplayObject> drawRow(const Replay& replay);

    Inject<ReplayWatchedModel> watched_;
    Inject<ReplaysLoader> loader_;
    Inject<ShowReplay> show_;
    List<Replay> list_;
};

}  // namespace client
