#pragma once

#include "client/views/popups/SpecialPopupView.h"

namespace quill {

/// Whose work is in the game.
class CreditsWindow : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    std::shared_ptr<Group> makeColumn() const;
};

}  // namespace quill
