#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// Asks whether the player really gives up the match.
class ConfirmSurrenderView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void surrender();
};

}  // namespace quill
