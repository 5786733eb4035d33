#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "base/Injector.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"

namespace quill {

class FastEventBus;
class WindowView;

/// Opens and closes windows by the short name of their class; a class has one open window at a
/// time.
class WindowController {
public:
    /// Lets windows of the class be opened by its name.
    template <class Class>
    void add() {
        windows_[classInfo<Class>().name] = &classInfo<Class>();
    }

    /// Whether there is a window of the name: others may still have to be built.
    bool has(std::string_view name) const { return windows_.contains(name); }
    /// The open window of the name, or a new one with the data; an open one keeps its own.
    std::shared_ptr<View> showWindow(std::string_view name, DataMapPtr data = {});
    template <class Class>
    std::shared_ptr<View> showWindow(DataMapPtr data = {}) {
        add<Class>();
        return showWindow(classInfo<Class>().name, std::move(data));
    }
    /// A window that is shown later, with show().
    std::shared_ptr<View> make(std::string_view name, DataMapPtr data) const;
    void show(std::string_view name, const std::shared_ptr<View>& window);

    /// The window that was opened last; null without any.
    std::shared_ptr<View> top() const;
    /// Told to a window when the player wants to go back by a key: it takes its mildest way out.
    static constexpr platform::Event<> GO_BACK{"WindowController.GO_BACK"};
    /// Tells it to the window on top; false when there is none.
    bool goBackFromTop();

    bool isShown(std::string_view name) const;
    /// Always tells the bus, also when none was open.
    void hideWindow(std::string_view name);
    template <class Class>
    void hideWindow() {
        hideWindow(classInfo<Class>().name);
    }
    void hideAll() { hideAllWithExceptions({}); }
    void hideAllWithExceptions(const std::vector<std::string>& names);

private:
    Inject<Injector> injector_;
    Inject<WindowView> layer_;
    Inject<FastEventBus> fastBus_;
    std::map<std::string_view, const ClassInfo*> windows_;
};

}  // namespace quill
