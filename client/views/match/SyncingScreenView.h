#pragma once

#include "client/views/ViewComponent.h"

namespace quill {

class WindowController;

/// Covers the match while it is loaded anew, until that is over.
class SyncingScreenView : public ViewComponent {
protected:
    void compose() override;

private:
    void close();

    Inject<WindowController> windows_;
};

}  // namespace quill
