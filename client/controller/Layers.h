#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/display/Container.h"

namespace quill {

/// The root of everything that the client shows. Until the first screen it holds a black
/// background.
class MainView : public platform::Container {};

/// Lies below the screen.
class BehindScreenView : public platform::Container {};

/// Lies above the screen and its windows, for what covers a change of screens.
class TransitionView : public platform::Container {
public:
    bool isTurningPage = false;  // windows wait until that is over
};

/// Lies above the screen and holds the open windows, each registered under the name of its class.
class WindowView : public platform::Container {
public:
    std::shared_ptr<platform::DisplayObject> getByName(std::string_view name) const;
    bool has(std::string_view name) const { return getByName(name) != nullptr; }
    /// The names of the open windows, the oldest first.
    std::vector<std::string> getAll() const;
    /// The window that was opened last; null without any.
    std::shared_ptr<platform::Container> top() const;
    /// Puts the window on top; a name that is taken already changes nothing.
    void add(std::shared_ptr<platform::DisplayObject> window, std::string_view name);
    /// Takes the window off the layer, if it still lies there, and disposes of it.
    void remove(std::string_view name);

private:
    std::vector<std::pair<std::string, std::shared_ptr<platform::DisplayObject>>> windows_;
};

}  // namespace quill
