#pragma once

#include "client/views/ViewComponent.h"

namespace quill {

class GetTileDisplayPoint;
class WorldDisplay;
struct GameError;

/// Tells the player why something can't be done, over the piece that it is about.
class ErrorFlyupView : public ViewComponent {
protected:
    void init() override;
    void compose() override {}

private:
    void show(const GameError& error);
    platform::Point placeOf(const GameError& error) const;

    std::weak_ptr<Group> last_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<WorldDisplay> world_;
};

}  // namespace quill
