#include "server/store/Deals.h"

#include <algorithm>
#include <cmath>

#include "base/JsonLists.h"
#include "economy/Days.h"
#include "economy/StoreItem.h"
#include "server/belongings/Acts.h"
#include "server/content/CardTable.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/content/TableRows.h"
#include "server/currencies/Currencies.h"
#include "server/rewards/Rewards.h"
#include "server/sessions/Greeting.h"
#include "server/sockets/Sockets.h"
#include "server/store/StoreTable.h"

namespace server {

namespace {

constexpr double SECONDS_AN_HOUR = 3600;

/// What each day of the week offers: the content table "DailyDeal", from Monday on.
struct Weekdays {
    explicit Weekdays(const json::object& tables) {
        for (const quill::Received& row : rowsOf(tables, "DailyDeal")) {
            rows.push_back({row.text("category"), row.flag("foil"), row.whole("price")});
        }
    }
    struct Offer {
        std::string category;
        bool isShiny = false;
        std::int32_t price = 0;
    };
    std::vector<Offer> rows;
};

/// The deals and the pauses between them, all of one length.
struct Turns {
    Turns(const Economy& economy, double now)
        : open(economy.timedDealHours * SECONDS_AN_HOUR),
          length(open + economy.timedDealPauseHours * SECONDS_AN_HOUR),
          number(length > 0 ? std::floor(now / length) : 0),
          passed(now - number * length) {}

    double open;    // seconds
    double length;  // seconds
    double number;
    double passed;
};

}  // namespace

Deals::Deals(const Host& host, Acts& acts, Greeting& greeting) : host_(host) {
    // Clients reckon from it what is on offer, whatever date their device believes in.
    greeting.add([this](const std::string&, wire::Authenticated& settings) {
        settings.serverTime = quill::Days::now(host_.clock);
    });
    host_.sockets.answer<wire::GetDailyDeal>([this](Peer&) { return describeCard(); });
    // Clients whose machine has slept believe in the card of another day.
    host_.sockets.whenJoined(META_SERVER, [this](Peer& peer) { peer.send(describeCard()); });
    host_.sockets.answer<wire::RequestTimedDeal>([this](Peer&) { return describeTimedDeal(); });
    acts.add(this, &Deals::buyCard);
}

// ---- The card of the day ----

double Deals::secondsToNextDay() const {
    return std::ceil(quill::Days::begin(quill::Days::today(host_.clock) + 1) -
                     quill::Days::now(host_.clock));
}

wire::DailyDeal Deals::cardOfTheDay() const {
    const std::int64_t day = quill::Days::today(host_.clock);
    const auto weekday = std::size_t(quill::Days::weekday(day));
    const auto& offers = newest<Weekdays>(host_.versions).rows;
    if (weekday >= offers.size()) return {};
    const auto& offer = offers[weekday];
    const auto& pool = newest<CardTable>(host_.versions).pool({}, offer.category);
    if (pool.empty()) return {};
    // They take turns, week by week.
    const std::string& card = pool[std::size_t(day / 7) % pool.size()];
    return {.card = offer.isShiny ? shiny(card) : card,
            .price = double(offer.price),
            .quantity = 1,
            .day = quill::Days::name(day)};
}

wire::DailyDeals Deals::describeCard() const {
    const wire::DailyDeal deal = cardOfTheDay();
    if (deal.card.empty()) return {};
    return {.deals = {deal}};
}

wire::DailyDealBought Deals::buyCard(const Act& act, const wire::BuyDailyDeal& wish) {
    const wire::DailyDeal deal = cardOfTheDay();
    const std::string& card = wish.cardName;
    if (card.empty() || card != deal.card || wish.price != deal.price) {
        // It has changed since the client asked.
        host_.sockets.tell(act.account, META_SERVER, describeCard());
        throw Refusal("outOfDate");
    }
    const std::int64_t copies = act.quantity(quill::MOST_AT_ONCE);
    const std::int64_t owned = host_.book.amount(act.account, Goods::CARD, card);
    const auto& limits = newest<CardTable>(host_.versions).limits();
    if (copies == 0 || owned + copies > limits.cardSellStackThreshold) {
        throw Refusal("haveTooMany");
    }
    const Cause cause = act.because("buyDailyDeal");
    host_.rewards.show(act.account,
                       wire::CardsGift{.cards = std::vector(std::size_t(copies), card)});
    host_.currencies.pay(act.account, {std::int64_t(deal.price) * copies},
                         wish.useSilverExchange.value_or(false), cause);
    host_.book.change(act.account, {Goods::CARD, card, copies}, cause);
    return {};
}

// ---- The deal that comes and goes ----

std::string Deals::timedDeal() const {
    const auto& deals = newest<StoreTable>(host_.versions).timedDeals();
    const Turns turns(newest<Economy>(host_.versions), quill::Days::now(host_.clock));
    if (deals.empty() || turns.passed >= turns.open) return {};
    return deals[std::size_t(turns.number) % deals.size()];
}

wire::TimedDeal Deals::describeTimedDeal() const {
    const Turns turns(newest<Economy>(host_.versions), quill::Days::now(host_.clock));
    if (turns.length <= 0) return {};
    // Also that there is none: a client whose machine has slept may believe in an old one.
    return {.nextTimedDealTimer = std::ceil(turns.length - turns.passed),
            .currentTimedDeal = timedDeal(),
            .currentTimedDealTimer = std::floor(std::max(0.0, turns.open - turns.passed))};
}

}  // namespace server
