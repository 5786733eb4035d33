#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Json.h"
#include "platform/data/Random.h"
#include "wire/messages/Quests.h"

namespace platform {
class Clock;
}

namespace quill {
class Match;
}

namespace server {

class Acts;
class Book;
class Database;
class MatchNews;
class Prizes;
class Quest;
class Rewards;
class Sockets;
class Versions;
struct Act;
struct Deed;

/// What players have set out to do in their matches. Quests that come only once follow each other,
/// another one comes every day, and some may be sent away or bought.
class Quests {
public:
    struct Host {
        Database& database;
        Book& book;
        Versions& versions;
        Sockets& sockets;
        Prizes& prizes;
        Rewards& rewards;
        const platform::Clock& clock;
    };
    Quests(const Host& host, Acts& acts, MatchNews& news, std::uint64_t seed);

private:
    struct Held {
        const Quest* quest;
        std::int64_t done;
        std::int64_t since;  // seconds since 1970
    };
    using Choice = std::function<bool(const Quest&)>;

    std::int64_t now() const;
    std::vector<Held> heldBy(const std::string& account) const;
    bool hasRoom(const std::string& account) const;
    std::int64_t longestWait() const;
    /// Seconds until a quest comes by itself.
    std::int64_t untilNext(const std::string& account) const;
    bool mayReplace(const std::string& account) const;

    /// As clients read them.
    wire::QuestList describe(const std::string& account) const;
    void tellAll(const std::string& account) const;

    /// Brings those whose time has come.
    void bringNew(const std::string& account);
    const Quest* nextOnce(const std::string& account) const;
    /// One that isn't held and that the player's factions can do; null when there is none.
    const Quest* anyOther(const std::string& account, const Choice& isWanted);
    bool canDo(const std::string& account, const Quest& quest) const;
    bool isSaturday() const;
    void add(const std::string& account, const Quest& quest);
    void remove(const std::string& account, const Quest& quest);

    wire::QuestList replace(const Act& act, const wire::DeleteQuest& wish);
    wire::QuestBought buy(const Act& act, const wire::BuyQuest& wish);

    void count(const std::string& account, const quill::Match& match, const Deed& deed);
    void advance(const std::string& account, const Held& held, const Deed& deed);
    void finish(const std::string& account, const Held& held);

    const Host host_;
    platform::Random random_;
};

}  // namespace server
