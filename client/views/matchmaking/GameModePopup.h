#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class GameModesModel;

/// Lets the player choose by which rules to play against a friend. It tells the choice
/// (WindowResult::MODE_SELECTED) before it closes.
class GameModePopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    Inject<GameModesModel> modes_;
};

}  // namespace quill
