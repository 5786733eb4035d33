#include "client/core/unlocks/UserLevelModel.h"

#include "client/core/results/MatchResultEvent.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(UserLevelModel)

void UserLevelModel::postConstruct() {
    listen(MatchResultEvent::REDEEMED, &UserLevelModel::onResult);
    listen(UserEvent::CHANGED, &UserLevelModel::forget);
}

void UserLevelModel::setData(const Received& data) {
    if (!data.has("levels")) return;
    const Received levels = data.record("levels");
    level_ = levels.whole("playerLevel");
    exp_ = levels.whole("playerExp");
    send(LEVEL_UPDATED);
}

void UserLevelModel::onResult(const json::object& result) {
    const Received experience = Received(result).record("expData");
    // Whoever has just reached a level has no experience in it.
    if (experience.whole("endLevel") == 0) return;
    level_ = experience.whole("endLevel");
    exp_ = experience.whole("endExp");
    send(LEVEL_UPDATED);
}

}  // namespace quill
