#include "client/ui/Panel.h"

#include "client/framework/display/UIScaling.h"

namespace quill {

void Panel::dispose() {
    if (disposed()) return;
    const auto alive = shared_from_this();
    endLoadingForThis();
    BusDispatcher::life_.renew();
    Group::dispose();
}

platform::Rectangle Panel::screen() const {
    const auto& screen = scaling_->screen();
    const auto corner = stageToLocal({screen.x, screen.y});
    const auto end = stageToLocal({screen.x + screen.width, screen.y + screen.height});
    return {corner.x, corner.y, end.x - corner.x, end.y - corner.y};
}

}  // namespace quill
