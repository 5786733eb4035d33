#pragma once

#include <vector>

namespace platform {

class DisplayObject;

/// What all objects on one display share with it.
struct Scene {
    /// Something looks different than when it was last drawn.
    bool changed = true;
    /// Objects with listeners, which may want to hear of each frame. One that leaves is null until
    /// the next frame.
    std::vector<DisplayObject*> listened;

    void frame(double seconds);
};

}  // namespace platform
