/*
 * Holds the level and experience from two sources: the start data and each redeemed match. Both
 * overwrite the values with totals, not gains, and then send LEVEL_UPDATED; a change of user
 * clears them without an event.
 */
#include "client/core/ranks/UserLevelModel.h"

#include "client/core/match/MatchResultEvent.h"
#include "client/framework/identity/UserEvent.h"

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

void UserLevelModel::onResult(const wire::MatchRedeemed& result) {
    // A match without experience data leaves both values alone and sends nothing.
    if (!result.expData) return;
    level_ = result.expData->endLevel;
    exp_ = result.expData->endExp;
    send(LEVEL_UPDATED);
}

}  // namespace quill
