#pragma once

#include "views/ViewComponent.h"

namespace client {

struct CenterFlyup;

/// Announces in the middle of the screen what concerns the whole match.
class CenterFlyupView : public ViewComponent {
protected:
    void init() override;
    void compose() override {}

private:
    void show(const CenterFlyup& flyup);
};

}  // namespace client
