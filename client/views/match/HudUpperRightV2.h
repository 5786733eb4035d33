#pragma once

#include "client/views/ViewComponent.h"

namespace quill {

class IsTutorialStrategy;
class MatchContent;
class MatchModel;
class SuddenDeath;

/// The flag that tells that the opponent has the turn, and how many turns are left until sudden
/// death.
class HudUpperRightV2 : public ViewComponent {
protected:
    void init() override;
    void compose() override;

private:
    void update();
    std::string turnsLeft() const;

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<SuddenDeath> suddenDeath_;
    std::shared_ptr<platform::Text> turnsLeft_;  // null until it is drawn
};

}  // namespace quill
