/*
 * Searches the content for a circle of trades that yields more than was put in. Market first
 * gathers every way as a price in one thing and a yield in others, and keeps the best terms for
 * each over a year. findGreed() then sets a point to 1, lets the value of each thing rise to what
 * its best way brings, and repeats this until nothing rises, points exceed 1 or the steps run out.
 * In the last two cases showCircle() prints the chain of best ways that begins with points.
 */
#include "labs/life/Greed.h"

#include <fmt/core.h>

#include <algorithm>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "base/JsonLists.h"
#include "economy/CardPrices.h"
#include "economy/Days.h"
#include "economy/SpecialEvent.h"
#include "platform/data/Random.h"
#include "server/content/CardTable.h"
#include "server/content/Economy.h"
#include "server/packs/PackTable.h"
#include "server/store/StoreTable.h"

namespace lab {

namespace {

namespace StoreType = quill::StoreType;
using platform::member;

// In seconds, as the days are added to it in steps of 86400.
constexpr double FIRST_DAY = 1'700'000'000;
constexpr int DAYS = 366;
constexpr int DRAWS = 20'000;
// A circle that gains grows in each pass and would not end by itself.
constexpr int MOST_STEPS = 100;
constexpr const char* POINTS = "points";
constexpr const char* SILVER = "silver";
// A thing that exists only in this reckoning: sell() yields it and offerTournaments() spends it.
constexpr const char* ENTRY = "a free entry";

/// One thing that can be turned into others.
struct Way {
    std::string given;
    // Stays 0 only in an entry that add() has just created, since add() turns away any way with a
    // price of 0 or less.
    double price = 0;
    // All of these come together for one price, so their values are added up.
    std::vector<std::pair<std::string, double>> gets;
};

/// All ways there are, each as on its best day of the year: one may keep a thing until then.
class Market {
public:
    explicit Market(const json::object& content)
        : content_(content), economy_(content), cards_(content), packs_(content), store_(content) {
        // The rate is silver for one point: at 0.02 one silver brings 50 points.
        add("pay with silver", {SILVER, 1, {{POINTS, 1 / economy_.cpSilverExchangeRate}}});
        // Packs are valued once, at the prices of the first day; the loop over the days below does
        // not draw them again.
        for (const auto& pack : texts("Pack", "name")) open(pack);
        offerCardsOfTheDay();
        offerTournaments();
        for (int day = 0; day < DAYS; ++day) offer(FIRST_DAY + day * 86400.0);
    }

    const std::map<std::string, Way>& ways() const { return ways_; }

private:
    std::vector<std::string> texts(const char* table, const char* column) const {
        std::vector<std::string> texts;
        for (const json::value& row : content_.at(table).get_array()) {
            texts.push_back(quill::toPlainText(member(row, column)));
        }
        return texts;
    }

    // Keeps a single way under each name, the one with the most pieces for its price. Pieces are
    // counted whatever they are, which suits the same deal on different days: one card for 40
    // (0.025) replaces one card for 50 (0.02).
    void add(const std::string& how, Way way) {
        // Both worth() and valueOf() divide by the price, and showCircle() relies on a first
        // yield.
        if (way.price <= 0 || way.gets.empty()) return;
        Way& known = ways_[how];
        const auto worth = [](const Way& each) {
            double count = 0;
            for (const auto& got : each.gets) count += got.second;
            return count / each.price;
        };
        // A fresh entry is recognised first, because its worth would be 0 / 0, and no comparison
        // with that is true.
        if (known.price == 0 || worth(way) > worth(known)) known = std::move(way);
    }

    double scraped(const std::string& card, double now) const {
        const auto& limits = cards_.limits();
        return quill::CardPrices::toScrape(*cards_.card(card), {1, limits.cardSellStackThreshold},
                                           limits.cardChangeBonusDays, now);
    }

    /// Worth what its cards pay when they are scraped. Card by card it would say the same.
    void open(const std::string& name) {
        const quill::Pack& kind = *packs_.find(name);
        // The same seed for each pack, so the estimate is the same in every run.
        platform::Random random(1);
        // Already a figure for one pack, so it is added once and not divided by DRAWS like the
        // cards below.
        double points = kind.sure > 0 ? packs_.odds().points_per_pack * packs_.odds().points : 0;
        for (int i = 0; i < DRAWS; ++i) {
            for (const auto& card : drawCards(kind, packs_.odds(), cards_, random)) {
                // Adds up to an average: a card that pays 100 and turns up 5,000 times in 20,000
                // draws adds 25 to the pack.
                points += scraped(card, FIRST_DAY) / DRAWS;
            }
        }
        add("open " + name, {name, 1, {{POINTS, points}}});
    }

    void offer(double now) {
        const quill::SpecialEvent* event = nullptr;
        for (const auto& each : events_) {
            // Where several events are on at once, the last in the table counts.
            if (each->isOn(now)) event = each.get();
        }
        for (const std::string& name : texts("Card", "spell_name")) {
            for (const std::string& card : {name, server::shiny(name)}) {
                // The event can change the price, which is why every day is tried. Together with
                // the scraping below this is the shortest possible circle: written for 40 and
                // scraped for 50, a point becomes 1.25.
                const double price = quill::CardPrices::toWrite(
                    *cards_.card(card), cards_.spell(card)->category, event);
                add("write " + card, {POINTS, price, {{card, 1}}});
                add("scrape " + card, {card, 1, {{POINTS, scraped(card, now)}}});
            }
        }
        for (const std::string& name : texts("Store", "name")) {
            const quill::StoreItem& item = *store_.find(name);
            // One day in season during the year is enough for the item to be among the ways.
            if (item.isInSeason(now)) sell(item);
        }
    }

    void sell(const quill::StoreItem& item) {
        // An item with a hard price is reckoned in silver alone, even if it has a soft price as
        // well.
        const bool isSilver = item.hard_price > 0;
        Way way{isSilver ? SILVER : POINTS, isSilver ? item.getHardPrice() : item.getSoftPrice()};
        if (item.type == StoreType::TOURNAMENT) way.gets = {{ENTRY, item.count}};
        if (item.type == StoreType::CASTLE) way.gets = {{economy_.questPack, 1}};  // for the second
        if (item.type == StoreType::POINTS) way.gets = {{POINTS, item.count}};
        // Replaces what the type has set, whereas the cards of a bundle below are added to it. An
        // item that fits none of these yields nothing, and add() drops it.
        if (packs_.find(item.value)) way.gets = {{item.value, item.count}};
        for (const std::string& card : store_.bundle(item.value).cards)
            way.gets.push_back({card, 1});
        add("buy " + item.name, std::move(way));
    }

    void offerCardsOfTheDay() {
        for (const json::value& row : content_.at("DailyDeal").get_array()) {
            const bool isShiny = quill::toFlag(member(row, "foil"));
            // Any card of the category may be the card of some day, so each gets its own way at
            // the price of that row.
            for (const auto& name : cards_.pool({}, quill::toPlainText(member(row, "category")))) {
                const std::string card = isShiny ? server::shiny(name) : name;
                add("buy " + card + " on its day",
                    {POINTS, quill::toReal(member(row, "price")), {{card, 1}}});
            }
        }
    }

    /// Whoever leaves at once gets what those get who win nothing.
    void offerTournaments() {
        for (const json::value& mode : content_.at("TournamentMode").get_array()) {
            const std::string name = quill::toPlainText(member(mode, "name"));
            Way way{POINTS, quill::toReal(member(mode, "cpPrice"))};
            // A price in silver takes the place of the one in points. The whole way is replaced,
            // so this has to come before the prizes are gathered.
            if (mode.get_object().contains("bpPrice")) {
                way = {SILVER, quill::toReal(member(mode, "bpPrice"))};
            }
            for (const json::value& prize : content_.at("TournamentPrize").get_array()) {
                if (member(prize, "mode") != json::value(name) || member(prize, "wins") != 0)
                    continue;
                for (const std::string& reward : quill::readTexts(member(prize, "reward"))) {
                    way.gets.push_back(readReward(reward));
                }
            }
            // Handed over as a copy, since the free entry below yields the same prizes.
            add("enter " + name + " and leave", way);
            if (quill::toFlag(member(mode, "noFreeEntry"))) continue;
            add("enter " + name + " free and leave", {ENTRY, 1, way.gets});
        }
    }

    std::pair<std::string, double> readReward(const std::string& reward) const {
        // Takes what follows the first comma: "cardPoints,50" gives 50 points. Without a comma
        // find() returns npos, adding 1 wraps to 0, and the whole text is the value. Points and
        // silver need a number there, or std::stod throws.
        const std::string value = reward.substr(reward.find(',') + 1);
        if (reward.starts_with("cardPoints")) return {POINTS, std::stod(value)};
        if (reward.starts_with("silverAward")) return {SILVER, std::stod(value)};
        // Whoever has the castle gets that instead.
        if (reward.starts_with("castleEarned")) return {economy_.questPack, 1};
        return {value, 1};
    }

    // Only a reference, so the content must outlive the market. It stands before events_, whose
    // initializer reads it.
    const json::object& content_;
    const server::Economy economy_;
    const server::CardTable cards_;
    const server::PackTable packs_;
    const server::StoreTable store_;
    const std::vector<std::shared_ptr<quill::SpecialEvent>> events_ =
        quill::readRecords<quill::SpecialEvent>(member(content_, "SpecialEvent"));
    std::map<std::string, Way> ways_;
};

}  // namespace

/// Follows what points are best turned into, until something comes round again.
static void showCircle(const Market& market, const std::map<std::string, std::string>& best) {
    std::set<std::string> seen;
    // Inserting also tells whether the thing was there before. With points to a pack and the pack
    // to points, two lines are printed and the third round stops.
    for (std::string thing = POINTS; seen.insert(thing).second && best.contains(thing);) {
        const std::string& how = best.at(thing);
        fmt::print("  {}: {}\n", thing, how);
        // Follows only the first yield of a way that has several.
        thing = market.ways().at(how).gets.front().first;
    }
}

/// Gives everything the most points that it can become, until nothing rises any more. What rises
/// for ever is a machine for money.
bool findGreed(const json::object& content) {
    const Market market(content);
    // Anything else starts at 0, so a way is worth something only once a thing that it yields can
    // be turned into points, directly or by detours.
    std::map<std::string, double> most = {{POINTS, 1}};
    std::map<std::string, std::string> best;
    // What one unit of the price becomes: 100 points for two packs worth 60 each are 1.2.
    const auto valueOf = [&](const Way& way) {
        double value = 0;
        for (const auto& [thing, count] : way.gets) value += most[thing] * count;
        return value / way.price;
    };
    bool hasRisen = true;
    for (int step = 0; hasRisen && step < MOST_STEPS && most[POINTS] <= 1; ++step) {
        hasRisen = false;
        for (const auto& [how, way] : market.ways()) {
            const double value = valueOf(way);
            // The small margin keeps rounding errors from passing for a rise and prolonging the
            // loop.
            if (value <= most[way.given] + 1e-9) continue;
            // Takes effect at once, so ways later in the same pass already reckon with it. The
            // order of the ways changes the number of passes needed.
            most[way.given] = value;
            best[way.given] = how;
            hasRisen = true;
        }
    }
    std::vector<std::pair<double, std::string>> dearest;
    // Valued anew with the final numbers, since the values during the search may have been lower.
    for (const auto& [how, way] : market.ways()) {
        if (way.given == POINTS) dearest.emplace_back(valueOf(way), how);
    }
    std::ranges::sort(dearest, std::greater());
    fmt::print("{} ways to turn one thing into another. What a point becomes at most:\n",
               market.ways().size());
    for (std::size_t i = 0; i < std::min<std::size_t>(6, dearest.size()); ++i) {
        fmt::print("  {:.2f}  {}\n", dearest[i].first, dearest[i].second);
    }
    // Both are needed. A circle that never touches points, say one of silver alone, leaves them at
    // 1 but is still rising when the steps run out.
    const bool isClean = !hasRisen && most[POINTS] <= 1;
    fmt::print("{}\n", isClean ? "Nothing comes from nothing." : "SOMETHING COMES FROM NOTHING:");
    if (!isClean) showCircle(market, best);
    return isClean;
}

}  // namespace lab
