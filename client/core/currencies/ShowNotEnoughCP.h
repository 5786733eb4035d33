#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "client/controller/BusDispatcher.h"
#include "client/core/currencies/UserCurrencyModel.h"

namespace quill {

class AnalyticsController;
class DialogPopupController;
class ServerConfigData;
class WindowController;

/// What silver is worth where card points are missing.
class CPSilverExchangeStrategy {
public:
    std::int32_t getRequiredSilver(double cardPoints) const;

private:
    Inject<ServerConfigData> server_;
};

/// Something that card points buy. It has no title where only the player's next step tells.
struct Ware {
    double price = 0;
    std::string title = {};
};

/// What can be bought for card points, by the kind of thing and its name. Each feature that sells
/// something adds its kind.
class GetAnyItemPrice {
public:
    using Find = std::function<Ware(const std::string& item, const std::string& version)>;

    void add(std::string_view kind, Find find) { wares_[std::string(kind)] = std::move(find); }
    /// It costs nothing if nobody sells it.
    Ware find(std::string_view kind, const std::string& item, const std::string& version) const;
    double execute(std::string_view kind, const std::string& item,
                   const std::string& version) const {
        return find(kind, item, version).price;
    }

private:
    std::map<std::string, Find, std::less<>> wares_;
};

/// Something that the player wants to buy, and may have too few card points for.
struct Shortage {
    std::string type;  // its kind, as GetAnyItemPrice knows it
    std::string item;
    std::int32_t quantity = 0;  // 0 is one
    std::string version;
    /// Buys it all the same, for so much silver.
    std::function<void(std::int32_t silver)> onAcceptPurchase;
};

/// Knows whether players can pay, and what else they can do: silver takes the place of the card
/// points that they lack, where the server exchanges them and there is enough of it.
class ShowNotEnoughCP : public BusDispatcher {
public:
    void postConstruct();
    /// True when the player has as much. Otherwise they are told what is missing, or offered to
    /// pay with silver.
    bool canPay(double price, Currency currency, Shortage wish);
    void execute(Shortage shortage);

    /// What all of it costs, and how much of that is missing by the balance of this moment.
    std::int32_t wholePrice(const Shortage& shortage) const;
    std::int32_t missing(const Shortage& shortage) const;
    std::string title(const Shortage& shortage) const;

private:
    void onTooLittleSilver();

    Inject<AnalyticsController> analytics_;
    Inject<CPSilverExchangeStrategy> exchange_;
    Inject<DialogPopupController> dialogs_;
    Inject<GetAnyItemPrice> prices_;
    Inject<ServerConfigData> server_;
    Inject<UserCurrencyModel> points_;
    Inject<UserHardCurrencyModel> silver_;
    Inject<UserShardsModel> shards_;
    Inject<WindowController> windows_;
};

}  // namespace quill
