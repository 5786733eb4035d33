#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {
class Clock;
}

namespace server {

class Database;

/// The kinds of things that players own. Those without a name are counted as one.
namespace Goods {
inline constexpr std::string_view POINTS = "points";
inline constexpr std::string_view SILVER = "silver";
inline constexpr std::string_view SHARDS = "shards";
inline constexpr std::string_view CARD = "card";  // a shiny twin is a card of its own
inline constexpr std::string_view PACK = "pack";
inline constexpr std::string_view CASTLE = "castle";
inline constexpr std::string_view FACTION = "faction";
inline constexpr std::string_view DECK_SLOT = "deckSlot";
inline constexpr std::string_view DRAFT_ENTRY = "draftEntry";
inline constexpr std::string_view EXPERIENCE = "experience";
inline constexpr std::string_view LEVEL = "level";  // for which the player has been rewarded
}  // namespace Goods

/// So much of something.
struct Some {
    std::string_view kind;
    std::string_view name = {};
    std::int64_t amount = 1;
};

/// Why somebody gets or loses something: what it was, as "craftCardCP", and which of these, as the
/// id of a request or of a match.
struct Cause {
    std::string_view why;
    std::string_view act;
};

/// Somebody would own less than nothing.
struct TooLittle : std::runtime_error {
    TooLittle() : std::runtime_error("too little to pay with") {}
};

/// What players own, and how they came by it: each change is a row that is never changed again, and
/// what somebody has is what their rows add up to.
class Book {
public:
    Book(Database& database, const platform::Clock& clock);

    /// Throws TooLittle, which undoes all that is changed atomically with it.
    void change(const std::string& account, Some what, const Cause& cause);
    std::int64_t amount(const std::string& account, std::string_view kind,
                        std::string_view name = {}) const;
    /// All that the account has of the kind, by name.
    std::map<std::string, std::int64_t> all(const std::string& account,
                                            std::string_view kind) const;

    /// Calls the function when changes are kept, once for each kind.
    using Changed = std::function<void(const std::string& account, std::string_view kind)>;
    void whenChanged(Changed function) { changed_.push_back(std::move(function)); }

private:
    using Untold = std::pair<std::string, std::string>;  // account and kind

    Database& database_;
    const platform::Clock& clock_;
    std::vector<Changed> changed_;
    std::set<Untold> untold_;
};

}  // namespace server
