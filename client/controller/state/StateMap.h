#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "framework/injector/Inject.h"
#include "framework/injector/Injector.h"

namespace client {

class Screen;

/// The screen of each state.
class StateMap {
public:
    template <class View>
    void add(const std::string& state) {
        screens_[state] = [this] { return std::shared_ptr<Screen>(injector_->instantiate<View>()); };
    }
    /// A new screen of the state. An unknown state is an error.
    std::shared_ptr<Screen> get(std::string_view state) const;
    bool has(std::string_view state) const { return screens_.contains(state); }

private:
    Inject<Injector> injector_;
    std::map<std::string, std::function<std::shared_ptr<Screen>()>, std::less<>> screens_;
};

}  // namespace client
