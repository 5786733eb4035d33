#pragma once

#include "core/game/gameplay/spells/CardScreenPosition.h"
#include "framework/injector/Inject.h"

namespace client {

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

}  // namespace client
