#include "client/core/factions/UserFactionsModel.h"

#include "base/JsonLists.h"
#include "client/core/factions/FactionEvent.h"
#include "client/framework/identity/UserEvent.h"

namespace quill {

INJECTABLE(UserFactionsModel)

void UserFactionsModel::postConstruct() { listen(UserEvent::CHANGED, &UserFactionsModel::forget); }

void UserFactionsModel::load(const json::value& names) {
    const auto list = readTexts(names);
    names_ = {list.begin(), list.end()};
    send(FactionEvent::UPDATED);
}

void UserFactionsModel::unlock(const std::string& name) {
    if (names_.insert(name).second) send(FactionEvent::UPDATED);
}

}  // namespace quill
