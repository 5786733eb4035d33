#pragma once

namespace quill {

/// A screen that may want to ask the player something before they go back, by whatever way.
class AsksBeforeLeaving {
public:
    virtual ~AsksBeforeLeaving() = default;

    /// False when the player is asked; their answer leads on.
    virtual bool mayGoBack() = 0;
};

}  // namespace quill
