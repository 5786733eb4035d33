#pragma once

#include "client/views/ViewComponent.h"

namespace quill {

struct CenterFlyup;

/// Announces in the middle of the screen what concerns the whole match.
class CenterFlyupView : public ViewComponent {
protected:
    void init() override;
    void compose() override {}

private:
    void show(const CenterFlyup& flyup);
};

}  // namespace quill
