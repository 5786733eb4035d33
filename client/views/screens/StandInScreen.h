#pragma once

#include <string>

#include "client/views/ViewComponent.h"

namespace quill {

class AppVersionModel;

/// Stands in for a screen that isn't built yet: its name, the build number, a way to all others,
/// and the common dialogs to look at.
class StandInScreen : public ViewComponent {
protected:
    explicit StandInScreen(std::string title);
    void init() override;
    void compose() override;

private:
    void addWays();
    void askForLock();
    void lockForAMoment();

    Inject<AppVersionModel> version_;
    std::string title_;
};

class DraftMainScreenV2 : public StandInScreen {
public:
    DraftMainScreenV2() : StandInScreen("Draft") {}
};

}  // namespace quill
