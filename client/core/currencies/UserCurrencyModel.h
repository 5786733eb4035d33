#pragma once

#include <cstdint>
#include <string>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Rewards.h"

namespace quill {

class HttpBus;
class SocketService;
class User;
struct RouteMessage;

/// A balance was told anew; who listens reads it from its model.
namespace UserCurrencyEvent {
inline constexpr Event<> UPDATE{"UserCurrencyEvent.UPDATE"};
inline constexpr Event<> UPDATE_HARD_CURRENCY{"UserCurrencyEvent.UPDATE_HARD_CURRENCY"};
inline constexpr Event<> UPDATE_SHARDS{"UserCurrencyEvent.UPDATE_SHARDS"};
}  // namespace UserCurrencyEvent

namespace HCBuyEvent {
/// A purchase was stopped since the player has less silver than this price.
inline constexpr Event<std::int32_t> NEED_BIT_POINTS{"HCBuyEvent.NEED_BIT_POINTS"};
}  // namespace HCBuyEvent

/// How much of a currency the player has, as the server last told it. The client never reckons a
/// balance itself.
class Balance : public BusListener {
public:
    std::int32_t amount() const { return amount_; }
    /// Whether the amount is that of the player who is logged in now.
    bool loaded() const;

protected:
    explicit Balance(const Event<>& update) : update_(update) {}
    void set(std::int32_t amount);

    Inject<User> user_;
    std::string loadedFor_;  // a user's id

private:
    Event<> update_;
    std::int32_t amount_ = 0;
};

/// Card points, which players earn with every match.
class UserCurrencyModel : public Balance {
public:
    UserCurrencyModel() : Balance(UserCurrencyEvent::UPDATE) {}
    void postConstruct();

    void setAmount(std::int32_t amount);

    // What the last match has brought.
    std::int32_t earned() const { return earned_; }
    bool capped() const { return capped_; }
    /// Today brings no more points.
    bool dailyClientCapped() const { return dailyClientCapped_; }
    void resetEarned();

private:
    void onTotal(const RouteMessage& message);
    void onEndOfGame(const wire::EndOfGamePay& pay);

    Inject<HttpBus> http_;
    Inject<SocketService> sockets_;
    std::int32_t earned_ = 0;
    bool capped_ = false;
    bool dailyClientCapped_ = false;
};

/// Silver, the hard currency. An amount without a user's id belongs to whom the last one did.
class UserHardCurrencyModel : public Balance {
public:
    UserHardCurrencyModel() : Balance(UserCurrencyEvent::UPDATE_HARD_CURRENCY) {}
    void postConstruct();

    void setAmount(std::int32_t amount, const std::string& userId = {});

private:
    void onTotal(const RouteMessage& message);

    Inject<HttpBus> http_;
};

/// Shards, for which cards are crafted where the server wants it so.
class UserShardsModel : public Balance {
public:
    UserShardsModel() : Balance(UserCurrencyEvent::UPDATE_SHARDS) {}

    void setAmount(std::int32_t amount, const std::string& userId = {});
};

}  // namespace quill
