#pragma once

#include <string>

#include "wire/messages/Store.h"

namespace server {

class Book;
class Greeting;
class Sockets;
class Versions;
struct Cause;

/// What something costs.
struct Price {
    std::int64_t amount = 0;
    bool isSilver = false;  // or points
};

/// The balances of the players: tells them each change, and lets them pay.
class Currencies {
public:
    Currencies(Book& book, Versions& versions, Sockets& sockets, Greeting& greeting);

    /// Throws TooLittle. With `useSilver` the points that the player lacks are paid in silver;
    /// returns how much of that went in all.
    std::int64_t pay(const std::string& account, const Price& price, bool useSilver,
                     const Cause& cause);

private:
    wire::SyncPoints balancesOf(const std::string& account) const;

    Book& book_;
    Versions& versions_;
};

}  // namespace server
