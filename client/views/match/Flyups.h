#pragma once

#include "client/views/ViewComponent.h"

namespace quill {

class WorldDisplay;
struct CenterFlyup;
struct GameError;

/// Announces in the middle of the screen what concerns the whole match.
class CenterFlyupView : public ViewComponent {
protected:
    void init() override;
    void compose() override {}

private:
    void show(const CenterFlyup& flyup);
};

/// Tells the player why something can't be done, over the piece that it is about.
class ErrorFlyupView : public ViewComponent {
protected:
    void init() override;
    void compose() override {}

private:
    void show(const GameError& error);

    std::weak_ptr<Group> last_;
    Inject<WorldDisplay> world_;
};

}  // namespace quill
