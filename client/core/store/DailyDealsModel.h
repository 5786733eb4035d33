#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "wire/messages/Store.h"

namespace platform {
class Clock;
}

namespace quill {

class CraftingPrices;
class GetAnyItemPrice;

using wire::DailyDeal;

namespace DailyDealEvent {
/// There are other deals, or one was bought.
inline constexpr Event<> UPDATE{"DailyDealEvent.UPDATE"};
}  // namespace DailyDealEvent

/// The cards of the day, as the server last told them. The last one is the one that the shop shows.
class DailyDealsModel : public BusListener {
public:
    static constexpr const char* KIND = "daily_deal";  // of things that cost points

    void postConstruct();

    void load(const std::vector<DailyDeal>& deals);
    /// So new that the server needn't be asked again.
    bool isCached() const { return isYounger(5 * MINUTE); }
    /// New enough to show.
    bool isLoaded() const { return isYounger(240 * MINUTE); }
    void reset() { loaded_ = 0; }

    using Deal = std::shared_ptr<DailyDeal>;
    const std::vector<Deal>& all() const { return deals_; }
    // Null without one.
    Deal getByDay(std::string_view day) const;
    Deal getPrimaryDeal() const { return deals_.empty() ? nullptr : deals_.back(); }

private:
    static constexpr double MINUTE = 60;  // seconds
    bool isYounger(double seconds) const;

    Inject<GetAnyItemPrice> wares_;
    Inject<CraftingPrices> crafting_;
    Inject<platform::Clock> clock_;
    std::vector<Deal> deals_;
    double loaded_ = 0;  // seconds since the start of the client; 0: never
};

}  // namespace quill
