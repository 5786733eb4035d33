#pragma once

#include <cstdint>
#include <string>

#include "base/BusListener.h"
#include "wire/messages/Rewards.h"
#include "wire/messages/Store.h"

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

enum class Currency { CARD_POINTS, SILVER, SHARDS };

namespace HCBuyEvent {
/// A purchase was stopped since the player has less silver than this price.
inline constexpr Event<std::int32_t> NEED_BIT_POINTS{"HCBuyEvent.NEED_BIT_POINTS"};
}  // namespace HCBuyEvent

/// How much of a currency the player has, as the server last told it. The client never reckons a
/// balance itself.
class Balance : public BusListener {
public:
    void postConstruct();

    std::int32_t amount() const { return amount_; }
    /// An amount without a user's id belongs to whom the last one did.
    virtual void setAmount(std::int32_t amount, const std::string& userId = {});
    /// Whether the amount is that of the player who is logged in now.
    bool loaded() const;

protected:
    using Field = std::int64_t wire::SyncPoints::*;
    Balance(const Event<>& update, Field field) : update_(update), field_(field) {}

    /// Hears of it with the answers to HTTP requests, too.
    void listenTo(const char* route);

    Inject<SocketService> sockets_;
    Inject<User> user_;

private:
    void onBalances(const wire::SyncPoints& balances);
    void onTotal(const RouteMessage& message);

    Inject<HttpBus> http_;

    Event<> update_;
    Field field_;
    std::int32_t amount_ = 0;
    std::string loadedFor_;  // a user's id
};

/// Card points, which players earn with every match.
class UserCurrencyModel : public Balance {
public:
    UserCurrencyModel() : Balance(UserCurrencyEvent::UPDATE, &wire::SyncPoints::card_points) {}
    void postConstruct();

    /// It is always that of whoever is logged in.
    void setAmount(std::int32_t amount, const std::string& userId = {}) override;

    // What the last match has brought.
    std::int32_t earned() const { return last_.amount; }
    bool capped() const { return last_.capped; }
    /// Today brings no more points.
    bool dailyClientCapped() const { return last_.dailyCapped; }
    void resetEarned() { last_ = {}; }

private:
    void onEndOfGame(const wire::EndOfGamePay& pay);

    wire::EndOfGamePay last_;
};

/// Silver, the hard currency.
class UserHardCurrencyModel : public Balance {
public:
    UserHardCurrencyModel()
        : Balance(UserCurrencyEvent::UPDATE_HARD_CURRENCY, &wire::SyncPoints::hard_currency) {}
    void postConstruct();
};

/// Shards, for which cards are crafted where the server wants it so.
class UserShardsModel : public Balance {
public:
    UserShardsModel() : Balance(UserCurrencyEvent::UPDATE_SHARDS, &wire::SyncPoints::shards) {}
};

}  // namespace quill
