#pragma once

#include "client/controller/BusDispatcher.h"
#include "client/ui/Group.h"

namespace quill {

class SoundSystem;
class UIScaling;

/// A part of a screen with a life of its own: it hears the bus, has texts and delays, and all of
/// that ends when the part is disposed of. It is filled in postConstruct(); what it shows must be
/// loaded by then.
class Panel : public Group, public BusDispatcher {
public:
    /// Ends when the panel is disposed of, however long somebody holds it after that.
    const platform::Lifetime& life() const { return BusDispatcher::life_; }
    void dispose() override;

protected:
    /// The part of the stage that the game uses, in the panel's units.
    platform::Rectangle screen() const;

    Inject<SoundSystem> sound_;
    Inject<UIScaling> scaling_;
};

}  // namespace quill
