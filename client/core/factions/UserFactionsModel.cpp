/*
 * Holds the names of the unlocked factions, drops them on UserEvent::CHANGED, and announces loads
 * and new unlocks.
 */
#include "client/core/factions/UserFactionsModel.h"

#include "client/framework/identity/UserEvent.h"

namespace quill {

INJECTABLE(UserFactionsModel)

void UserFactionsModel::postConstruct() { listen(UserEvent::CHANGED, &UserFactionsModel::forget); }

void UserFactionsModel::load(const std::vector<std::string>& names) {
    names_ = {names.begin(), names.end()};
    send(FactionEvent::UPDATED);
}

void UserFactionsModel::unlock(const std::string& name) {
    // insert reports false for a name already held, so unlocking it again sends nothing.
    if (names_.insert(name).second) send(FactionEvent::UPDATED);
}

}  // namespace quill
