/*
 * Splits each reward at its first comma into a kind and a value, and looks the kind up in a table
 * that names the method to give it and the check for its value. Most givers write to the book and
 * then show the gift; packs and factions are booked by the classes that own them. Asking whether a
 * reward exists goes through the same table, so a new kind needs just one more row there.
 */
#include "server/prizes/Prizes.h"

#include <algorithm>

#include "platform/data/Json.h"
#include "platform/data/Numbers.h"
#include "server/belongings/Book.h"
#include "server/content/CardTable.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/packs/PackTable.h"
#include "server/packs/Packs.h"
#include "server/prizes/Factions.h"
#include "server/rewards/Rewards.h"

namespace server {

// Refers to the account and cause of the caller of give(), so it mustn't be kept beyond that call.
// The value is a copy, which lets giveCastle() swap it.
struct Prizes::Prize {
    const std::string& account;
    std::string value;
    const Cause& cause;
    Telling telling;

    std::int32_t amount() const { return platform::toInt32(std::string_view(value)); }
};

// One row of the table in kindOf(): the text before the comma, who gives it, and whether a value
// makes sense for it.
struct Prizes::Kind {
    std::string_view name;
    void (Prizes::*give)(const Prize& prize);
    bool (*exists)(const Prizes& prizes, const std::string& value);
};

namespace {

// For "pack,booster_pack" the comma is at 4, so the value starts at 5. Without a comma, npos + 1
// wraps round to 0 and the whole text is the value; with nothing after the comma, the value is
// empty.
std::string valueOf(std::string_view reward) {
    return std::string(reward.substr(std::min(reward.find(',') + 1, reward.size())));
}

}  // namespace

const Prizes::Kind* Prizes::kindOf(std::string_view reward) {
    constexpr auto isAmount = [](const Prizes&, const std::string& value) {
        // Zero and negative amounts don't count as a prize.
        return platform::toInt32(std::string_view(value)) > 0;
    };
    static constexpr Kind KINDS[] = {
        {wire::PointsGift::TYPE, &Prizes::givePoints, isAmount},
        {wire::ShardsGift::TYPE, &Prizes::giveShards, isAmount},
        {wire::SilverGift::TYPE, &Prizes::giveSilver, isAmount},
        {wire::CardsGift::TYPE, &Prizes::giveCard,
         [](const Prizes& prizes, const std::string& value) {
             return newest<CardTable>(prizes.versions_).card(value) != nullptr;
         }},
        {wire::PackGift::TYPE, &Prizes::givePack,
         [](const Prizes& prizes, const std::string& value) {
             return prizes.packs_.exists(value);
         }},
        {wire::CastleGift::TYPE, &Prizes::giveCastle,
         [](const Prizes& prizes, const std::string& value) {
             const auto& castles = newest<PackTable>(prizes.versions_).castles();
             return std::ranges::count(castles, value) > 0;
         }},
        {wire::FactionUnlocked::TYPE, &Prizes::giveFaction,
         [](const Prizes& prizes, const std::string& value) {
             return prizes.factions_.exists(value);
         }},
    };
    // A reward without a comma is compared as a whole, since substr() cuts npos down to the
    // length.
    const auto found = std::ranges::find(KINDS, reward.substr(0, reward.find(',')), &Kind::name);
    return found == std::end(KINDS) ? nullptr : &*found;
}

Prizes::Prizes(Book& book, Rewards& rewards, Factions& factions, Packs& packs, Versions& versions)
    : book_(book), rewards_(rewards), factions_(factions), packs_(packs), versions_(versions) {}

bool Prizes::exists(std::string_view reward) const {
    const Kind* kind = kindOf(reward);
    // An unknown kind ends here, before its missing check would be called.
    return kind && kind->exists(*this, valueOf(reward));
}

void Prizes::give(const std::string& account, const std::vector<std::string>& rewards,
                  const Cause& cause, Telling telling) {
    for (const std::string& reward : rewards) {
        const Kind* kind = kindOf(reward);
        // Unknown kinds are passed over, and the rewards after them are still given. The value
        // isn't checked here; exists() does that.
        if (kind) (this->*kind->give)({account, valueOf(reward), cause, telling});
    }
}

template <class Gift>
void Prizes::show(const Prize& prize, Gift gift) {
    if (prize.telling == Telling::SHOWN) {
        rewards_.show(prize.account, std::move(gift), prize.cause);
    }
}

void Prizes::givePoints(const Prize& prize) {
    book_.change(prize.account, {Goods::POINTS, "", prize.amount()}, prize.cause);
    show(prize, wire::PointsGift{prize.amount()});
}

void Prizes::giveShards(const Prize& prize) {
    book_.change(prize.account, {Goods::SHARDS, "", prize.amount()}, prize.cause);
    show(prize, wire::ShardsGift{prize.amount()});
}

void Prizes::giveSilver(const Prize& prize) {
    book_.change(prize.account, {Goods::SILVER, "", prize.amount()}, prize.cause);
    show(prize, wire::SilverGift{prize.amount()});
}

void Prizes::giveCard(const Prize& prize) {
    book_.change(prize.account, {Goods::CARD, prize.value}, prize.cause);
    show(prize, wire::CardsGift{.cards = {prize.value}});
}

void Prizes::givePack(const Prize& prize) {
    // Packs writes to the book itself, so a change here would count the pack twice. It comes
    // before the gift is shown, whose list of all packs should include the new one.
    packs_.add(prize.account, prize.value, 1, prize.cause);
    show(prize, wire::PackGift{.packName = prize.value, .count = 1});
}

void Prizes::giveCastle(const Prize& prize) {
    // Nobody gets a castle twice: whoever has "candle" and earns it again gets the quest pack
    // instead, with the same cause and telling.
    if (book_.amount(prize.account, Goods::CASTLE, prize.value) > 0) {
        Prize quire = prize;
        quire.value = newest<Economy>(versions_).questPack;
        return givePack(quire);
    }
    book_.change(prize.account, {Goods::CASTLE, prize.value}, prize.cause);
    show(prize, wire::CastleGift{prize.value});
}

void Prizes::giveFaction(const Prize& prize) {
    // Factions does the booking and showing, so whether to show is handed on instead of calling
    // show().
    factions_.join(prize.account, prize.value, prize.cause, prize.telling == Telling::SHOWN);
}

}  // namespace server
