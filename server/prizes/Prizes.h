#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace server {

class Book;
class Factions;
class Packs;
class Rewards;
class Versions;
struct Cause;

/// Pays what rows of the content promise, as in "reward" and "season": "cardPoints,500",
/// "shards,100", "silverAward,20", "cards,hedgehog", "pack,booster_pack", "castleEarned,candle" and
/// "factionUnlocked,pirates".
///
///     prizes_.give(account, row.reward, {"rank", "12"});
class Prizes {
public:
    Prizes(Book& book, Rewards& rewards, Factions& factions, Packs& packs, Versions& versions);

    enum class Telling { SHOWN, SILENT };
    /// Writes them into the book and, unless it is to be silent, shows them one after the other.
    void give(const std::string& account, const std::vector<std::string>& rewards,
              const Cause& cause, Telling telling = Telling::SHOWN);

    /// Whether there is such a thing; for what no content tool has checked.
    bool exists(std::string_view reward) const;

private:
    struct Prize;
    struct Kind;

    static const Kind* kindOf(std::string_view reward);
    void givePoints(const Prize& prize);
    void giveShards(const Prize& prize);
    void giveSilver(const Prize& prize);
    void giveCard(const Prize& prize);
    void givePack(const Prize& prize);
    void giveCastle(const Prize& prize);
    void giveFaction(const Prize& prize);
    template <class Gift>
    void show(const Prize& prize, Gift gift);

    Book& book_;
    Rewards& rewards_;
    Factions& factions_;
    Packs& packs_;
    Versions& versions_;
};

}  // namespace server
