#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "base/Injector.h"

namespace quill {

class View;

/// The screen of each state.
class StateMap {
public:
    template <class Class>
    void add(const std::string& state) {
        screens_[state] = &classInfo<Class>();
    }
    /// A new screen of the state. An unknown state is an error.
    std::shared_ptr<View> get(std::string_view state) const;
    bool has(std::string_view state) const { return screens_.contains(state); }

private:
    Inject<Injector> injector_;
    std::map<std::string, const ClassInfo*, std::less<>> screens_;
};

}  // namespace quill
