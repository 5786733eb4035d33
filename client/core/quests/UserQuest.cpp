/*
 * Names the fields of a quest for whatever walks over them; ordinal and isPurchase are left out
 * and so aren't passed on this way.
 */
#include "client/core/quests/UserQuest.h"

namespace quill {

void UserQuest::fields(Fields& field) {
    field("name", name);
    field("quantity", quantity);
    field("quantityComplete", quantityComplete);
    field("cpReward", cpReward);
    field("packReward", packReward);
    field("ticketReward", ticketReward);
    field("priority", priority);
    field("displayAsNew", displayAsNew);
    field("forbidReplace", forbidReplace);
    field("isElite", isElite);
}

}  // namespace quill
