#include "client/core/store/DailyDealsModel.h"

#include <algorithm>

#include "client/core/crafting/CraftingPrices.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/tween/Clock.h"

namespace quill {

INJECTABLE(DailyDealsModel)

void DailyDealsModel::postConstruct() {
    listen(UserEvent::CHANGED, &DailyDealsModel::reset);
    wares_->add(KIND, [this](const std::string& day, const std::string& version) {
        const Deal deal = getByDay(day);
        return deal ? Ware{deal->price, crafting_->titleOf(deal->card, version)} : Ware();
    });
}

void DailyDealsModel::load(const std::vector<DailyDeal>& deals) {
    loaded_ = clock_->seconds();
    deals_.clear();
    for (const DailyDeal& deal : deals) deals_.push_back(std::make_shared<DailyDeal>(deal));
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
