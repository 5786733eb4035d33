#pragma once

#include "base/Inject.h"
#include "client/views/sides/CardScreenPosition.h"

namespace quill {

class UIScaling;
class ViewController;

/// Where the deck of the player here lies on the stage.
class GetPlayerDeckScreenSource {
public:
    CardScreenPosition get() const;

private:
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
};

}  // namespace quill
