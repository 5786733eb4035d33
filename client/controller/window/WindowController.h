#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "controller/window/Window.h"
#include "framework/injector/Inject.h"
#include "framework/injector/Injector.h"

namespace client {

class FastEventBus;
class WindowView;

/// Opens and closes windows by the short name of their class; a class has one open window at a time.
class WindowController {
public:
    /// Lets windows of the class be opened by its name.
    template <class View>
    void add() {
        makers_[std::string(classInfo<View>().name)] = [this] {
            return std::shared_ptr<Window>(injector_->instantiate<View>());
        };
    }

    /// The open window of the name, or a new one with the data; an open one keeps its own.
    std::shared_ptr<Window> showWindow(std::string_view name, DataMapPtr data = {});
    template <class View>
    std::shared_ptr<View> showWindow(DataMapPtr data = {}) {
        if (!makers_.contains(classInfo<View>().name)) add<View>();
        return std::static_pointer_cast<View>(showWindow(classInfo<View>().name, std::move(data)));
    }
    /// A window that is shown later, with show().
    std::shared_ptr<Window> make(std::string_view name, DataMapPtr data) const;
    void show(std::string_view name, const std::shared_ptr<Window>& window);

    bool isShown(std::string_view name) const;
    /// Always tells the bus, also when none was open.
    void hideWindow(std::string_view name);
    template <class View>
    void hideWindow() {
        hideWindow(classInfo<View>().name);
    }
    void hideAll() { hideAllWithExceptions({}); }
    void hideAllWithExceptions(const std::vector<std::string>& names);

private:
    Inject<Injector> injector_;
    Inject<WindowView> layer_;
    Inject<FastEventBus> fastBus_;
    std::map<std::string, std::function<std::shared_ptr<Window>()>, std::less<>> makers_;
};

}  // namespace client
