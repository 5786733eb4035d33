#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "base/BusListener.h"
#include "base/OrderedMap.h"
#include "base/Received.h"
#include "wire/messages/Store.h"

namespace platform {
class Clock;
}

namespace quill {

class RemoteRequestService;
class SocketService;
class StoreItem;
class User;

namespace StoreTrackingEvent {
inline constexpr Event<> UPDATED{"updateStoreTracking"};
}  // namespace StoreTrackingEvent

/// What the server knows of the player and the shop: what was bought how often, deck slots, and
/// when things begin and end. Times are seconds from now, below 0 when they have passed.
class UserStoreTrackingModel : public BusListener {
public:
    void postConstruct();

    void setData(const Received& tracking);
    void loadTimedDeal(const wire::TimedDeal& deal);
    /// A free pack was opened: the next one is there in so many seconds.
    void updateFreePackTimer(double seconds);

    using Callback = std::function<void(bool success)>;
    void load(Callback callback);
    /// Brings newer data without a word, unless that is under way.
    void reload();
    /// Whether it is that of the player who is logged in now.
    bool isLoaded() const;

    std::int32_t getItemQuantityPurchased(std::string_view item) const {
        return purchased_.get(item);
    }
    std::int32_t deckSlots() const { return deckSlots_; }
    double boostTimeRemaining() const { return left(boostEnd_); }
    double dailyDealTimeRemaining() const { return left(dailyDealEnd_); }

    /// 0 when a free pack is there, or no time is known.
    double freePackTimeRemaining() const { return left(freePackDue_); }
    /// How many free packs wait, where the server counts them.
    std::int32_t freePackQuantity() const { return freePackQuantity_; }

    bool hasExpireTime(std::string_view item) const { return expiries_.contains(item); }
    /// Whole seconds until the item is no longer offered to this player.
    std::int32_t getItemExpireTime(std::string_view item) const;
    /// Whether an item that can be had once a day was had today.
    bool isOnePerDayRestriction(const StoreItem& item) const;

    /// How many campaigns are unlocked whose names begin with the value, or are in it when it is a
    /// list with commas.
    std::int32_t getCampaignCount(std::string_view value) const;

    /// The name of the item that is on offer for a short time; empty when there is none.
    std::string getCurrentTimedDeal() const;
    double getCurrentTimedDealTimeRemaining() const;
    bool shouldRequestNewDeal() const;

private:
    /// Seconds since the application started; 0: none.
    using Moment = double;
    using Moments = OrderedMap<Moment>;

    void ask(Callback callback, bool isQuiet);
    void reset();
    void onTracking(const platform::Message& message);
    bool isOurs(const Received& message) const;

    double now() const;
    double left(Moment end) const { return end == 0 ? 0 : end - now(); }
    /// The moment that is so many seconds from now; none for 0.
    Moment in(double seconds) const { return seconds == 0 ? 0 : now() + seconds; }
    Moments readMoments(const json::value& seconds) const;

    Inject<platform::Clock> clock_;
    Inject<RemoteRequestService> http_;
    Inject<SocketService> sockets_;
    Inject<User> user_;

    std::string loadedFor_;  // a user's id
    bool isReloading_ = false;
    OrderedMap<std::int32_t> purchased_;
    std::int32_t deckSlots_ = 0;
    Moment boostEnd_ = 0;
    Moment dailyDealEnd_ = 0;
    Moment freePackDue_ = 0;
    std::int32_t freePackQuantity_ = 0;
    OrderedMap<bool> campaigns_;
    Moments expiries_;
    Moments nextDays_;
    std::string timedDeal_;
    Moment timedDealEnd_ = 0;
    Moment nextTimedDeal_ = 0;
};

}  // namespace quill
