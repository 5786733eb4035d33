#pragma once

#include "client/core/replays/Replay.h"
#include "client/ui/list/List.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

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

}  // namespace quill
