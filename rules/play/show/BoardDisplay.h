#pragma once

#include <functional>

namespace quill {

/// What the rules ask of the pictures of the pieces. This one shows nothing and is done at once;
/// the screen of the match puts its own in its place.
class BoardDisplay {
public:
    virtual ~BoardDisplay() = default;

    /// Shows the pieces that the match has now. Calls back when all pictures are there.
    virtual void fastUpdate(std::function<void()> done);
    /// Drops all pictures; the next fastUpdate() makes them anew.
    virtual void disposeAll() {}
};

}  // namespace quill
