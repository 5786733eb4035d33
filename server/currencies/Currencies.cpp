#include "server/currencies/Currencies.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "base/Split.h"
#include "economy/SilverExchange.h"
#include "server/belongings/Book.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/sessions/Greeting.h"
#include "server/sockets/Sockets.h"

namespace server {

Currencies::Currencies(Book& book, Versions& versions, Sockets& sockets, Greeting& greeting)
    : book_(book), versions_(versions) {
    greeting.add([this](const std::string&, wire::Authenticated& settings) {
        const auto& economy = newest<Economy>(versions_);
        settings.cpSilverExchangeRate = economy.cpSilverExchangeRate;
        settings.newQuestSilverPrice = economy.newQuestSilverPrice;
        settings.promptMyCardsLevel = economy.promptMyCardsLevel;
        settings.tournamentModeLevel = economy.tournamentModeLevel;
        settings.rankingLevel = economy.rankingLevel;
        settings.storeFilters = quill::split(economy.storeFilters, ',');
    });
    book_.whenChanged([this, &sockets](const std::string& account, std::string_view kind) {
        constexpr std::string_view BALANCES[] = {Goods::POINTS, Goods::SILVER, Goods::SHARDS};
        if (!std::ranges::count(BALANCES, kind)) return;
        sockets.tell(account, META_SERVER, balancesOf(account));
    });
    sockets.whenJoined(META_SERVER, [this](Peer& peer) { peer.send(balancesOf(peer.account())); });
    sockets.answer<wire::RequestCurrency>(
        [this](Peer& peer) { return balancesOf(peer.account()); });
}

wire::SyncPoints Currencies::balancesOf(const std::string& account) const {
    return {._id = account,
            .card_points = book_.amount(account, Goods::POINTS),
            .shards = book_.amount(account, Goods::SHARDS),
            .hard_currency = book_.amount(account, Goods::SILVER)};
}

std::int64_t Currencies::pay(const std::string& account, const Price& price, bool useSilver,
                             const Cause& cause) {
    if (price.isSilver) {
        book_.change(account, {Goods::SILVER, "", -price.amount}, cause);
        return price.amount;
    }
    const double rate = newest<Economy>(versions_).cpSilverExchangeRate;
    const std::int64_t owned = book_.amount(account, Goods::POINTS);
    const std::int64_t lacking = std::max<std::int64_t>(0, price.amount - owned);
    if (lacking > 0 && (!useSilver || rate <= 0)) throw TooLittle();
    const std::int64_t silver = quill::silverFor(double(lacking), rate);
    book_.change(account, {Goods::POINTS, "", lacking - price.amount}, cause);
    book_.change(account, {Goods::SILVER, "", -silver}, cause);
    return silver;
}

}  // namespace server
