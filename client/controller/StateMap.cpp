/*
 * Builds a fresh screen for a state: the map gives the registered class and the injector makes the
 * object, so two calls yield two screens.
 */
#include "client/controller/StateMap.h"

#include <stdexcept>

#include "client/controller/View.h"

namespace quill {

INJECTABLE(StateMap)

std::shared_ptr<View> StateMap::get(std::string_view state) const {
    if (state.empty()) throw std::invalid_argument("null state");
    const auto found = screens_.find(state);
    if (found == screens_.end()) {
        throw std::invalid_argument("no screen for state " + std::string(state));
    }
    return injector_->instantiateAs<View>(*found->second);
}

}  // namespace quill
