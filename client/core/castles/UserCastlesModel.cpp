#include "client/core/castles/UserCastlesModel.h"

#include <algorithm>

#include "base/Received.h"
#include "client/framework/identity/UserEvent.h"
#include "wire/messages/Packs.h"

namespace quill {

INJECTABLE(UserCastlesModel)

void UserCastlesModel::postConstruct() { listen(UserEvent::CHANGED, &UserCastlesModel::forget); }

void UserCastlesModel::load(const Received& castles) {
    forget();
    for (const std::string& castle : castles.texts("list")) add(castle);
}

void UserCastlesModel::add(const std::string& castle) {
    if (!hasCastle(castle)) castles_.push_back(castle);
}

void UserCastlesModel::updateFromPackOpen(const wire::PackOpened& result) {
    for (const wire::Loot& loot : result.loot) {
        if (loot.type == "castle") add(loot.name.value_or(""));
    }
}

bool UserCastlesModel::hasCastle(std::string_view castle) const {
    return std::ranges::count(castles_, castle) > 0;
}

}  // namespace quill
