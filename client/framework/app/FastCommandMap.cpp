#include "client/framework/app/FastCommandMap.h"

#include <algorithm>

namespace quill {

INJECTABLE(FastCommandMap)

void FastCommandMap::selfStart(const ClassInfo& c) {
    if (std::find(selfStart_.begin(), selfStart_.end(), &c) == selfStart_.end()) {
        selfStart_.push_back(&c);
    }
}

void FastCommandMap::createListenerSingletons() {
    for (const ClassInfo* c : selfStart_) injector_->get(*c);
}

void FastCommandMap::run(const std::string& event, void* data) {
    // A command may map further ones; those run from the next event on.
    const auto commands = commands_.at(event);
    for (const auto& command : commands) command(data);
}

}  // namespace quill
