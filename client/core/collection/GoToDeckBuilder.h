#pragma once

#include "base/Inject.h"

namespace quill {

class FastEventBus;
class SoundSystem;

/// A button that leads to the player's decks.
class GoToDeckBuilder {
public:
    void executeFromClick();

private:
    Inject<FastEventBus> fastBus_;
    Inject<SoundSystem> sound_;
};

}  // namespace quill
