#pragma once

#include "platform/display/Container.h"
#include "platform/events/Event.h"

namespace client {

/// What the state controller asks of a screen. It loads from a later frame than the one that made it.
class Screen : public platform::Container {
public:
    /// Told once, when isLoaded() becomes true.
    static constexpr platform::Event<> LOADED{"__loaded"};

    virtual bool isLoaded() const = 0;
    /// Releases the pictures that this screen doesn't need; called when it is displayed.
    virtual void disposeUnusedAssets() = 0;
};

}  // namespace client
