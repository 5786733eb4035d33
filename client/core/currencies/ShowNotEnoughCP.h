#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "client/controller/BusDispatcher.h"

namespace quill {

class AnalyticsController;
class DialogPopupController;
class ServerConfigData;
class UserCurrencyModel;
class WindowController;

/// What silver is worth where card points are missing.
class CPSilverExchangeStrategy {
public:
    std::int32_t getRequiredSilver(double cardPoints) const;

private:
    Inject<ServerConfigData> server_;
};

/// The price in card points of whatever can be bought, and how it is called, by the kind of thing
/// and its name. Each feature that sells something adds its kind.
class GetAnyItemPrice {
public:
    using Price = std::function<double(const std::string& item, const std::string& version)>;

    using Title = std::function<std::string(const std::string& item, const std::string& version)>;

    void add(std::string_view kind, Price price, Title title = {}) {
        wares_[std::string(kind)] = {std::move(price), std::move(title)};
    }
    /// 0 for a kind that nobody sells.
    double execute(std::string_view kind, const std::string& item,
                   const std::string& version) const;
    /// Empty where only the player's next step tells.
    std::string title(std::string_view kind, const std::string& item,
                      const std::string& version) const;

private:
    struct Ware {
        Price price;
        Title title;
    };
    std::map<std::string, Ware, std::less<>> wares_;
};

/// Something that the player has too few card points for.
struct Shortage {
    std::string type;  // its kind, as GetAnyItemPrice knows it
    std::string item;
    std::int32_t quantity = 0;  // 0 is one
    std::string version;
    /// Buys it all the same, for so much silver.
    std::function<void(std::int32_t silver)> onAcceptPurchase;
};

/// Offers silver in place of the card points that the player lacks, where the server exchanges
/// them.
class ShowNotEnoughCP : public BusDispatcher {
public:
    void postConstruct();
    void execute(const std::string& type, const std::string& item, std::int32_t quantity,
                 const std::string& version,
                 std::function<void(std::int32_t silver)> onAcceptPurchase);

    /// What all of it costs, and how much of that is missing by the balance of this moment.
    std::int32_t wholePrice(const Shortage& shortage) const;
    std::int32_t missing(const Shortage& shortage) const;
    std::string title(const Shortage& shortage) const;

private:
    void onTooLittleSilver();

    Inject<AnalyticsController> analytics_;
    Inject<DialogPopupController> dialogs_;
    Inject<GetAnyItemPrice> prices_;
    Inject<ServerConfigData> server_;
    Inject<UserCurrencyModel> points_;
    Inject<WindowController> windows_;
};

}  // namespace quill
