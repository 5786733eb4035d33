/*
 * Holds faction names without duplicates. load replaces them and sends UPDATED even if nothing
 * differs, while unlock stays silent for a name already there.
 */
#include "core/game/factions/UserFactionsModel.h"

#include "core/game/factions/FactionEvent.h"
#include "core/game/match/JsonLists.h"

namespace client {

INJECTABLE(UserFactionsModel)

void UserFactionsModel::load(const json::value& names) {
    const auto list = readTexts(names);
    names_ = {list.begin(), list.end()};
    send(FactionEvent::UPDATED);
}

void UserFactionsModel::unlock(const std::string& name) {
    if (names_.insert(name).second) send(FactionEvent::UPDATED);
}

}  // namespace client
