/*
 * Registers the open windows by name, in the order of opening, and keeps them as children of the
 * layer. add and remove change both the list and the display, and remove also ends the window's
 * life.
 */
#include "client/controller/Layers.h"

#include <algorithm>

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(MainView)
INJECTABLE(BehindScreenView)
INJECTABLE(TransitionView)
INJECTABLE(WindowView)

std::shared_ptr<platform::DisplayObject> WindowView::getByName(std::string_view name) const {
    for (const auto& [known, window] : windows_) {
        if (known == name) return window;
    }
    return nullptr;
}

std::vector<std::string> WindowView::getAll() const {
    std::vector<std::string> names;
    for (const auto& entry : windows_) names.push_back(entry.first);
    return names;
}

std::shared_ptr<platform::Container> WindowView::top() const {
    // Also null when the newest window isn't a container.
    return windows_.empty() ? nullptr
                            : std::dynamic_pointer_cast<Container>(windows_.back().second);
}

void WindowView::add(std::shared_ptr<platform::DisplayObject> window, std::string_view name) {
    if (has(name)) return;
    windows_.emplace_back(name, window);
    addChild(std::move(window));
}

void WindowView::remove(std::string_view name) {
    // This pointer keeps the window alive after its entry is erased.
    const auto window = getByName(name);
    if (!window) return;
    // Dropped first: a window may ask for its own class again while it is disposed of.
    std::erase_if(windows_, [&](const auto& entry) { return entry.first == name; });
    // The window may lie elsewhere by now; then only its entry goes and it is disposed of.
    if (window->parent() == this) removeChild(*window);
    window->dispose();
}

}  // namespace quill
