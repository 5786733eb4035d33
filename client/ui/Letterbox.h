#pragma once

#include "base/Inject.h"
#include "platform/display/Container.h"

namespace quill {

class DisplayControl;
class FastEventBus;
class UIScaling;

/// Black bars over the parts of the stage that the game doesn't use.
class Letterbox : public platform::Container {
public:
    void postConstruct();
    void updateLetterbox();

private:
    void addBar(double x, double y, double width, double height);

    Inject<DisplayControl> displayControl_;
    Inject<FastEventBus> fastBus_;
    Inject<UIScaling> scaling_;
    platform::Lifetime busLife_;
};

}  // namespace quill
