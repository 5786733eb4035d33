#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "base/BusListener.h"
#include "base/Received.h"
#include "wire/messages/Store.h"

namespace platform {
class Clock;
}
namespace wire {
struct PackOpened;
}

namespace quill {

class RemoteRequestService;
class SocketService;
class StoreItem;
class User;

namespace StoreTrackingEvent {
inline constexpr Event<> UPDATED{"updateStoreTracking"};
/// The time of an offer is up. Its data are the item's name.
inline constexpr Event<std::string> ITEM_EXPIRED{"storeItemTimeExpire"};
}  // namespace StoreTrackingEvent

/// What the server knows of the player and the shop: what was bought how often, deck slots, and
/// when things begin and end. Times are seconds from now, below 0 when they have passed.
class UserStoreTrackingModel : public BusListener {
public:
    void postConstruct();

    void setData(const Received& message);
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
        return known_.itemsRecord.get(item);
    }
    std::int32_t deckSlots() const { return known_.deckSlots; }
    double boostTimeRemaining() const { return left(double(known_.cpBoostTimeRemaining)); }
    double dailyDealTimeRemaining() const { return left(known_.dailyDealTimer); }

    /// 0 when a free pack is there, or no time is known.
    double freePackTimeRemaining() const { return left(known_.freePackTimer.value_or(0)); }
    /// How many free packs wait, where the server counts them.
    std::int32_t freePackQuantity() const { return known_.freePackQuantity; }

    bool hasExpireTime(std::string_view item) const {
        return known_.expireTimesRemaining.contains(item);
    }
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
    void ask(Callback callback, bool isQuiet);
    void reset();
    void onTracking(const platform::Message& message);
    void onPackOpened(const wire::PackOpened& pack);
    bool isOurs(const Received& message) const;

    double now() const;
    /// Of so many seconds that there were when the server told; 0 stands for none.
    double left(double seconds) const { return seconds == 0 ? 0 : told_ + seconds - now(); }

    Inject<platform::Clock> clock_;
    Inject<RemoteRequestService> http_;
    Inject<SocketService> sockets_;
    Inject<User> user_;

    wire::StoreTracking known_;
    bool isReloading_ = false;
    // Seconds since the application started; 0: never.
    double told_ = 0;
    double timedDealEnd_ = 0;
    double nextTimedDeal_ = 0;
    std::string timedDeal_;
};

}  // namespace quill
