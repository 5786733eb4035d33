#pragma once

#include <string>

#include "platform/data/Json.h"
#include "wire/messages/Store.h"

namespace platform {
class Clock;
}

namespace server {

class Acts;
class Book;
class Currencies;
class Greeting;
class Rewards;
class Sockets;
class Versions;
struct Act;

/// What the shop offers for a short time, the same to everybody: the card of the day, and the deal
/// that comes and goes.
class Deals {
public:
    struct Host {
        Book& book;
        Versions& versions;
        Currencies& currencies;
        Rewards& rewards;
        Sockets& sockets;
        const platform::Clock& clock;
    };
    Deals(const Host& host, Acts& acts, Greeting& greeting);

    double secondsToNextDay() const;
    /// The store item that is the timed deal of the moment; empty between two of them.
    std::string timedDeal() const;
    /// Its fields of the store tracking.
    wire::TimedDeal describeTimedDeal() const;

private:
    /// Has no card when there is none.
    wire::DailyDeal cardOfTheDay() const;
    wire::DailyDeals describeCard() const;
    wire::DailyDealBought buyCard(const Act& act, const wire::BuyDailyDeal& wish);

    const Host host_;
};

}  // namespace server
