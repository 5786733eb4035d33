#pragma once

#include "views/popups/SpecialPopupView.h"

namespace client {

/// Asks whether the player really gives up the match.
class ConfirmSurrenderView : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    void surrender();
};

}  // namespace client
