#include "client/core/store/DailyDealsModel.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(DailyDealsModel)

void DailyDealsModel::postConstruct() { listen(UserEvent::CHANGED, &DailyDealsModel::reset); }

void DailyDealsModel::load(const json::value& deals) {
    loaded_ = clock_->seconds();
    deals_ = readRecords<DailyDeal>(deals);
    send(DailyDealEvent::UPDATE);
}

bool DailyDealsModel::isYounger(double seconds) const {
    return loaded_ != 0 && clock_->seconds() - loaded_ <= seconds;
}

DailyDealsModel::Deal DailyDealsModel::getByDay(std::string_view day) const {
    const auto found = std::ranges::find(deals_, day, [](const Deal& deal) { return deal->day; });
    return found == deals_.end() ? nullptr : *found;
}

}  // namespace quill
