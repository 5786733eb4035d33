#pragma once

#include "views/ViewComponent.h"

namespace client {

class StateController;
class WindowController;

/// The base of the popup windows: a panel in the middle of the darkened screen that fades in and
/// out and tells how it was closed.
class SpecialPopupView : public ViewComponent {
public:
    SpecialPopupView();

protected:
    void compose() override;

    /// From now on a tap anywhere closes the popup.
    void closeOnTap();
    void dispatchConfirm();
    void closeFromButton();
    void closeWithSound();
    void close();

    std::shared_ptr<platform::DisplayObject> shroud_;
    std::shared_ptr<platform::DisplayObject> background_;

private:
    void removeResultListeners();
    void onFadedOut();

    Inject<WindowController> windows_;
    Inject<StateController> states_;
    bool isClosing_ = false;
};

}  // namespace client
