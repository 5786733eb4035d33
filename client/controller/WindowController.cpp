/*
 * Makes windows from the classes registered by name, puts them on the window layer and tells the
 * bus of each opening and closing. showWindow() joins make() and show(), which can also be called
 * apart to prepare a window early. The layer is the record of what is open, so a window must be
 * closed by the name it was shown under.
 */
#include "client/controller/WindowController.h"

#include <algorithm>
#include <stdexcept>

#include "base/FastEventBus.h"
#include "client/controller/Layers.h"

namespace quill {

INJECTABLE(WindowController)

std::shared_ptr<View> WindowController::showWindow(std::string_view name, DataMapPtr data) {
    if (const auto open = layer_->getByName(name)) return std::static_pointer_cast<View>(open);
    const auto window = make(name, std::move(data));
    show(name, window);
    return window;
}

std::shared_ptr<View> WindowController::make(std::string_view name, DataMapPtr data) const {
    const auto found = windows_.find(name);
    if (found == windows_.end()) throw std::invalid_argument("no window " + std::string(name));
    const auto window = injector_->instantiateAs<View>(*found->second);
    // The data are set before the window joins the layer, so listeners to WAS_SHOWN find them in
    // place.
    window->setExternalData(std::move(data));
    return window;
}

void WindowController::show(std::string_view name, const std::shared_ptr<View>& window) {
    window->setName(std::string(name));
    layer_->add(window, name);
    fastBus_->send(WindowEvent::WAS_SHOWN, {.c = std::string(name)});
}

std::shared_ptr<View> WindowController::top() const {
    // A topmost display that is no View gives null, just like an empty layer.
    return std::dynamic_pointer_cast<View>(layer_->top());
}

bool WindowController::goBackFromTop() {
    const auto window = top();
    if (window) window->tell(GO_BACK);
    return bool(window);
}

bool WindowController::isShown(std::string_view name) const { return layer_->has(name); }

void WindowController::hideWindow(std::string_view name) {
    const std::string closed(name);  // the window may own the text
    layer_->remove(closed);
    fastBus_->send(WindowEvent::WAS_HIDDEN, {.c = closed});
}

void WindowController::hideAllWithExceptions(const std::vector<std::string>& names) {
    for (const std::string& name : layer_->getAll()) {
        if (std::find(names.begin(), names.end(), name) != names.end()) continue;
        layer_->remove(name);
        // Unlike hideWindow(), this fills name and leaves c empty. With A and B open and A
        // excepted, only B is removed and told.
        fastBus_->send(WindowEvent::WAS_HIDDEN, {.name = name});
    }
}

}  // namespace quill
