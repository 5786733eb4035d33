#pragma once

#include "base/BusListener.h"
#include "client/core/match/MatchScreen.h"

namespace platform {
class Display;
class Image;
}  // namespace platform

namespace quill {

class ViewController;

/// Holds a picture of the old match over the screen until the new one is there. A puzzle that is
/// tried again turns white meanwhile.
class TransitionLoaderScreen : public MatchTransition, public BusListener {
public:
    void cover(bool isWhite, std::function<void()> covered) override;
    void uncover(std::function<void()> uncovered) override;

private:
    void remove();

    Inject<platform::Display> display_;
    Inject<ViewController> views_;
    std::shared_ptr<platform::Image> picture_;  // null when nothing is covered
};

}  // namespace quill
