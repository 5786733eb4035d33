#pragma once

#include "base/BusListener.h"

namespace platform {
class NativeStage;
}

namespace quill {

class ILocalStorage;

/// Lets the window open as the player has left it.
class WindowMemory : public BusListener {
public:
    void postConstruct();
    void restore();

private:
    void onResized();
    void keep();

    Inject<ILocalStorage> storage_;
    Inject<platform::NativeStage> stage_;
};

}  // namespace quill
