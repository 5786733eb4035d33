#pragma once

namespace quill {

/// A screen on which going back, by whatever way, may mean something else first.
class HoldsBack {
public:
    virtual ~HoldsBack() = default;

    /// False when it has closed what lay open, or asks the player, whose answer leads on.
    virtual bool mayGoBack() = 0;
};

}  // namespace quill
