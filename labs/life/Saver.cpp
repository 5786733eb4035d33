/*
 * Plays somebody who collects cards, against a server in the same process. A day begins with
 * wakeUp, goes on with chooseDeck, tell and rest for each match, and ends with spend. What the
 * player does goes to the server as messages over a line that join opens and leave closes, while
 * the deeds of matches are reported to the server directly. What the player owns is read from the
 * database into a snapshot, and decisions rest on it, so it has to be read anew after something
 * was bought or opened.
 */
#include "labs/life/Saver.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

#include "base/JsonLists.h"
#include "economy/CardPrices.h"
#include "economy/Days.h"
#include "platform/data/Encoding.h"
#include "rules/state/match/Match.h"
#include "server/belongings/Book.h"
#include "server/storage/Database.h"
#include "wire/HttpCodec.h"

namespace lab {

namespace {

namespace StoreType = quill::StoreType;
using platform::member;
using server::Goods::CARD;
using server::Goods::CASTLE;
using server::Goods::POINTS;
using server::Goods::SILVER;

// From common to best; useOfPack relies on this order to find the chance of each.
constexpr std::string_view RARITIES[] = {"common", "rare", "fabled", "legendary"};
constexpr std::int64_t FULL = 3;      // copies of a card that are worth owning
constexpr double USEFUL = 0.5;        // that much use for a point is worth an evening
constexpr std::size_t PATIENCE = 14;  // days that somebody saves for one thing
constexpr double A_MOMENT = 0.5;      // seconds
constexpr int LONGEST_WAIT = 100;
constexpr int FREE_PACK = -99;

double meanOf(const std::vector<double>& values) {
    return values.empty()
               ? 0
               : std::accumulate(values.begin(), values.end(), 0.0) / double(values.size());
}

}  // namespace

// Keeps a reference to the tables, so they must outlive the market. The offers point into its own
// store table.
Market::Market(const json::object& tables)
    : content(tables),
      events(quill::readRecords<quill::SpecialEvent>(member(tables, "SpecialEvent"))),
      memories(4),
      clock(1'700'000'000'000) {
    for (const json::value& row : tables.at("Store").get_array()) {
        offers.push_back(store.find(quill::toPlainText(member(row, "name"))));
    }
    // Seed and content have to be there before the server starts. Purchases name the same version.
    server.seed = 1;
    server.packVersion(VERSION, platform::writeJson(tables));
    server.start();
}

Saver::Saver(Market& market, int matches, std::uint64_t seed)
    : matchesADay(matches),
      market_(market),
      dice_(seed),
      password_("device-password-" + std::to_string(seed)) {
    // From here on the player has an account and a token, but no open line yet.
    logIn();
}

// ---- The line to the server ----

/// The first time it makes the account.
void Saver::logIn() {
    const json::object vars = {
        {"method", "automatic"}, {"userId", quill::textOrNull(id_)}, {"devicePassword", password_}};
    json::value reply;
    const auto call = market_.network.request(
        {"POST",
         "http://127.0.0.1:" + std::to_string(market_.server.ports.api) + "/api/submitAuthV2",
         quill::encodeVars(vars)},
        [&](const auto& answer) {
            // This must have run by the end of the poll, for id and token are read from the reply
            // right after it.
            reply = *platform::parseJson(quill::decodeReply(answer->body));
        });
    market_.network.poll();
    id_ = quill::toPlainText(reply.at("response").at("id"));
    token_ = quill::toPlainText(reply.at("response").at("token"));
}

void Saver::join() {
    if (line_) return;
    // Half a frame left over from the former line must not be joined to the first bytes of the new
    // one.
    reader_.clear();
    line_ = market_.network.connect(
        "127.0.0.1", market_.server.ports.meta,
        {.received = [this](platform::BytesView bytes) { reader_.add(bytes); },
         .closed = [](const auto&) {}});
    market_.network.poll();
    // A new line has to introduce itself with the token of the last login before it asks for
    // anything else.
    ask("user", {{"id", id_}, {"token", token_}, {"clientId", "one"}}, "authenticated");
}

void Saver::leave() {
    line_.reset();
    market_.network.poll();
}

json::object Saver::ask(const char* route, json::object message, std::string_view answer) {
    // The message is taken by value because route and a rising number are added to it. The line
    // must be open.
    message["route"] = route;
    message["requestId"] = std::to_string(++requests_);
    line_->write(quill::encodeFrame(quill::encodeClientMessage(platform::writeJson(message))));
    json::object heard;
    // Whoever asks too fast has to wait.
    for (int i = 0; i < LONGEST_WAIT && heard.empty(); ++i) {
        market_.network.poll();
        heard = hear(answer);
        if (answer.empty()) break;
        if (heard.empty()) market_.tweener.advance(A_MOMENT);
    }
    if (heard.empty() && !answer.empty()) {
        throw std::runtime_error(std::string("no answer to ") + route + "\n" +
                                 market_.server.log());
    }
    market_.tweener.advance(A_MOMENT);
    return heard;
}

/// The last message of the route, of all that have come.
json::object Saver::hear(std::string_view route) {
    // Empties the reader. Messages of other routes are dropped, except that rewards are noted down
    // to be confirmed.
    json::object heard;
    std::vector<std::string> shown;
    while (const auto payload = reader_.next()) {
        if (payload->empty()) continue;
        json::value message = *platform::parseJson(*quill::decodeServerMessage(*payload));
        if (member(message, "route") == "showReward") {
            shown.push_back(quill::toPlainText(member(message, "_key")));
        }
        if (member(message, "route") == json::value(route)) heard = std::move(message.get_object());
    }
    // Confirmed only after the loop, because ask calls this method again and would read from the
    // same reader in the middle of it.
    for (const std::string& key : shown) ask("rewardReceived", {{"key", key}}, {});
    return heard;
}

void Saver::look() {
    // Starts from nothing, so that things which are gone from the database do not linger.
    owned_.clear();
    for (const server::Row& row : market_.server.database().rows(
             "SELECT kind, name, amount FROM belongings WHERE account = ?", {id_})) {
        owned_[{row.text(0), row.text(1)}] = row.number(2);
    }
}

std::int64_t Saver::owned(std::string_view kind, std::string_view name) const {
    const auto found = owned_.find({std::string(kind), std::string(name)});
    return found == owned_.end() ? 0 : found->second;
}

// ---- A day ----

void Saver::wakeUp() {
    logIn();
    // Remembered before quests and the free letter can add lines, so that spend can sum up what
    // came in after it. An empty book gives 0.
    dawn_ = market_.server.database().row("SELECT coalesce(max(number), 0) FROM book")->number(0);
    join();
    ask("getQuests", {}, "updateQuests");
    const json::value& economy = market_.content.at("Economy").at(0);
    const json::value& letter = economy.at("freePack");
    ask("openPack", {{"itemName", letter}, {"id", FREE_PACK}}, "packOpenResult");
    ask("userSawPackOpened", {{"packName", letter}, {"packId", FREE_PACK}}, {});
    leave();
}

std::size_t Saver::chooseDeck() {
    // The oldest quest decides. Without one, or if the table does not know it, the dice choose a
    // deck.
    const auto row = market_.server.database().row(
        "SELECT name FROM quests WHERE account = ? ORDER BY since", {id_});
    const server::Quest* quest = row ? market_.quests.find(row->text(0)) : nullptr;
    return quest ? market_.memories.bestFor(*quest) : dice_.below(market_.memories.decks());
}

void Saver::tell(std::size_t deck, bool isWon) {
    quill::Match ranked, practice;
    ranked.isRanked = practice.isSinglePlayer = true;
    const auto& news = market_.server.matchNews();
    // These deeds come from a match that the computer once played, picked at random, so they do
    // not depend on whether this one was won.
    for (const server::Deed& deed : market_.memories.any(deck, dice_)) news.done(id_, ranked, deed);
    // Whoever wants to practise does so besides.
    const auto& teams = market_.memories.deck(deck).teams;
    news.done(id_, practice, {.counter = "match", .teams = teams});
    if (isWon) news.done(id_, practice, {.counter = "win", .teams = teams});
}

void Saver::rest() {
    // Raised before it is stored below, so a deck bought after the very first match is noted as 1
    // and not as 0, which means that there is none yet.
    ++matches;
    look();
    join();
    ask("getQuests", {}, "updateQuests");
    // Before all else a player saves for the deck that they have seen in the shop.
    if (matchesToNewDeck == 0) {
        std::vector<const quill::StoreItem*> decks = market_.offers;
        std::erase_if(decks, [](const auto* item) { return item->type != StoreType::DECK; });
        // The first deck's price stands for all of them, so the shop has to sell at least one, and
        // all at the same price. The points are those of the look above.
        if (points() >= decks.front()->getSoftPrice()) {
            buy(*decks[dice_.below(decks.size())]);
            matchesToNewDeck = matches;
        }
    }
    leave();
}

void Saver::spend() {
    join();
    // Only income counts, not what was paid. It is read before the surplus is scraped, so what
    // that brings is not part of the day's earnings.
    const double earned = double(
        market_.server.database()
            .row("SELECT coalesce(sum(amount), 0) FROM book WHERE number > ? AND account = ? "
                 "AND kind = 'points' AND amount > 0",
                 {dawn_, id_})
            ->number(0));
    openPacks();
    scrapeSurplus();
    // Judged before anything is bought, and by the earnings of this day alone, whatever was saved
    // before.
    const bool isUseful = std::ranges::any_of(
        offers(), [&](const Offer& offer) { return offer.price <= earned && offer.use >= USEFUL; });
    buyCastles();
    std::vector<double> latest;
    for (auto day = evenings.rbegin(); day != evenings.rend() && latest.size() < PATIENCE; ++day) {
        latest.push_back(day->earned);
    }
    // On the first evening there is nothing to average, so 100 is assumed.
    const double each = latest.empty() ? 100 : meanOf(latest);
    while (matchesToNewDeck > 0) {
        // What could be afforded within 14 days. With 500 points and 100 a day that is 500 + 14 *
        // 100 = 1900.
        const double most = points() + double(PATIENCE) * each;
        const Offer* best = nullptr;
        const auto all = offers();
        for (const Offer& offer : all) {
            if (offer.price <= most && (!best || offer.use > best->use)) best = &offer;
        }
        // If the best offer costs more than there is, the player saves for it and does not take a
        // lesser one. A use below 1 is not worth the points.
        if (!best || best->use < 1 || best->price > points()) break;
        best->get();
        // Both read the belongings again, so the next round sees the new cards and the points that
        // are left.
        openPacks();
        scrapeSurplus();
    }
    buyShinyOnes();
    // Comes after all purchases, so that it holds what is really left.
    evenings.push_back({points(), earned, isUseful});
    leave();
}

void Saver::openPacks() {
    for (const server::Row& row : market_.server.database().rows(
             "SELECT id, kind FROM packs WHERE account = ? ORDER BY id", {id_})) {
        // Opening is answered with a result; that the player has seen it is only told.
        ask("openPack", {{"itemName", row.text(1)}, {"id", row.number(0)}}, "packOpenResult");
        ask("userSawPackOpened", {{"packName", row.text(1)}, {"packId", row.number(0)}}, {});
    }
    look();
}

void Saver::scrapeSurplus() {
    // The server scrapes by its own rules first. The look after it makes sure that the loop below
    // sees only what remained.
    ask("cleanupCardsCP", {}, "cleanupResultCP");
    look();
    // Few want three that shine.
    const auto before = owned_;
    for (const auto& [thing, count] : before) {
        if (thing.first != CARD || !thing.second.starts_with("__shiny_")) continue;
        const int price = quill::CardPrices::toScrape(*market_.cards.card(thing.second),
                                                      {std::int32_t(count), std::int32_t(FULL)}, 0,
                                                      market_.now());
        // One copy is kept, and each message scrapes one: of 4 copies, 3 go.
        for (auto surplus = count - 1; surplus > 0; --surplus) {
            ask("disenchantCardCP", {{"cardName", thing.second}, {"forPrice", price}}, {});
        }
    }
    look();
}

// ---- What there is to be had ----

void Saver::buy(const quill::StoreItem& item) {
    // Does not wait for an answer and leaves the snapshot as it was; whoever needs the new state
    // has to look.
    ask("buyStoreItem", {{"itemName", item.name}, {"cmsVersion", Market::VERSION}}, {});
}

void Saver::write(const std::string& card, double price) {
    ask("craftCardCP", {{"cardName", card}, {"forPrice", price}}, {});
    look();
}

void Saver::buyCastles() {
    for (const quill::StoreItem* item : market_.offers) {
        const bool isWanted = item->type == StoreType::CASTLE && !owned(CASTLE, item->value);
        if (!isWanted || double(owned(SILVER)) < item->getHardPrice()) continue;
        buy(*item);
        // Without this the next castle would be judged by the silver from before the purchase.
        look();
    }
}

void Saver::buyShinyOnes() {
    const std::string* best = nullptr;
    double least = points();
    std::vector<std::string> shinyOnes;
    for (const std::string_view rarity : RARITIES) {
        for (const std::string& card : market_.cards.pool({}, rarity)) {
            // A single card with fewer than three copies ends it all, so shiny ones never compete
            // with plain ones for points.
            if (owned(CARD, card) < FULL) return;  // first things first
            shinyOnes.push_back(server::shiny(card));
        }
    }
    for (const std::string& card : shinyOnes) {
        const double price = priceOf(card);
        // Since least begins with the points at hand, whatever costs more is left out. A price of
        // 0 is taken as not for sale.
        if (price == 0 || price > least || owned(CARD, card) > 0) continue;
        least = price;
        best = &card;
    }
    if (best) write(*best, least);
}

double Saver::priceOf(const std::string& card) const {
    const quill::SpecialEvent* event = nullptr;
    for (const auto& each : market_.events) {
        // If several events are on, the last one in the list sets the price.
        if (each->isOn(market_.now())) event = each.get();
    }
    return quill::CardPrices::toWrite(*market_.cards.card(card),
                                      market_.cards.spell(card)->category, event);
}

/// What it would cost to write the copies that are missing.
double Saver::useOf(const std::string& card, std::int64_t copies) const {
    const quill::Card* row = market_.cards.card(card);
    // Never more than the copies on offer, nor less than 0. Who owns 2 and is offered 3 misses 1;
    // who owns 5 misses none.
    const std::int64_t missing = std::clamp<std::int64_t>(FULL - owned(CARD, card), 0, copies);
    return row ? double(missing * row->shard_buy_price) : 0;
}

double Saver::useOfPack(const std::string& name) const {
    const quill::Pack& pack = *market_.packs.find(name);
    const server::PackOdds& odds = market_.packs.odds();
    const double better[] = {odds.rare_per_card, odds.fabled_per_card, odds.legendary_per_card};
    double use = 0;
    for (std::size_t i = 0; i < std::size(RARITIES); ++i) {
        const auto& pool = market_.cards.pool(pack.cardSet, RARITIES[i]);
        // Commons get what the others leave: with odds of 0.2, 0.04 and 0.01 that is 0.75.
        const double chance = i > 0 ? better[i - 1] : 1 - better[0] - better[1] - better[2];
        const auto missing = double(std::ranges::count_if(
            pool, [this](const std::string& card) { return owned(CARD, card) < FULL; }));
        const double share = missing / double(pool.size());
        // The first card stands for its rarity, so prices should not differ within one.
        const quill::Card& card = *market_.cards.card(pool.front());
        // A missing card saves the price of writing it, any other brings what it sells for. With a
        // chance of 0.2, half of the pool missing, and prices of 100 and 20, this adds 0.2 * (50 +
        // 10) = 12.
        use += chance * (share * card.shard_buy_price + (1 - share) * card.shard_sell_price);
    }
    return use * pack.cards;
}

std::vector<Saver::Offer> Saver::offers() {
    std::vector<Offer> offers;
    offerGoods(offers);
    offerCards(offers);
    return offers;
}

void Saver::offerGoods(std::vector<Offer>& offers) {
    std::map<std::string, std::pair<std::int64_t, std::int64_t>> bought;  // how often, and when
    for (const server::Row& row : market_.server.database().rows(
             "SELECT item, count, last FROM purchases WHERE account = ?", {id_})) {
        bought[row.text(0)] = {row.number(1), row.number(2)};
    }
    for (const quill::StoreItem* item : market_.offers) {
        const bool isPack = market_.packs.find(item->value) != nullptr;
        const bool isBundle =
            item->type == StoreType::DECK || item->type == StoreType::COMPLETE_SET;
        // An item never bought gets a new entry of zeros here, so it passes the limits on number
        // and day.
        const auto& [count, last] = bought[item->name];
        const bool isThere =
            (isPack || isBundle) && item->price > 0 && !item->isTimedDeal &&
            item->isInSeason(market_.now()) &&
            (item->quantityPerUser == 0 || count < item->quantityPerUser) &&
            !(item->onePerDay && quill::Days::at(double(last)) == quill::Days::at(market_.now()));
        if (!isThere) continue;
        double use = isPack ? useOfPack(item->value) * item->count : 0;
        std::map<std::string, std::int64_t> copies;
        // Equal cards are counted together first, because useOf limits them by what is missing.
        // Asked card by card, it would count the same gap twice.
        for (const std::string& card : market_.store.bundle(item->value).cards) ++copies[card];
        for (const auto& [card, amount] : copies) use += useOf(card, amount);
        const double price = item->getSoftPrice();
        offers.push_back({use / price, price, [this, item] { buy(*item); }});
    }
}

/// The cheapest missing one of each rarity, and the card of the day.
void Saver::offerCards(std::vector<Offer>& offers) {
    for (const std::string_view rarity : RARITIES) {
        const std::string* best = nullptr;
        double least = 0;
        for (const std::string& card : market_.cards.pool({}, rarity)) {
            if (owned(CARD, card) >= FULL) continue;
            const double price = priceOf(card);
            if (price == 0 || (best && price >= least)) continue;
            best = &card;
            least = price;
        }
        if (!best) continue;
        // Use is value for a point: a card with a buy price of 100 that now costs 80 has 100 / 80
        // = 1.25. The price goes along because the server is told it.
        offers.push_back(
            {useOf(*best) / least, least, [this, best, least] { write(*best, least); }});
    }
    // Needs an open line, so offers can only be gathered between join and leave.
    const json::object deals = ask("getDailyDeal", {}, "getDailyDealResult");
    const json::value deal = deals.at("deals").get_array().back();
    const std::string card = quill::toPlainText(member(deal, "card"));
    const double price = quill::toReal(member(deal, "price"));
    // Shiny cards are left to buyShinyOnes. As this leaves the method, the deal has to come last.
    if (card.starts_with("__shiny_")) return;
    offers.push_back({useOf(card) / price, price, [this, card, price] {
                          ask("buyDailyDeal", {{"cardName", card}, {"price", price}}, {});
                      }});
}

double Saver::share(std::string_view kind) const {
    std::vector<double> parts;
    const bool isOfCastles = kind == "castles";
    const json::value& rows = market_.content.at(isOfCastles ? "CustomCastle" : "Card");
    for (const json::value& row : rows.get_array()) {
        const std::string name =
            quill::toPlainText(member(row, isOfCastles ? "name" : "spell_name"));
        if (isOfCastles) {
            // The neutral castle counts as owned by everybody.
            parts.push_back(name == "neutral" || owned(CASTLE, name) > 0);
        } else if (kind == "shiny twins") {
            parts.push_back(owned(CARD, server::shiny(name)) > 0);
        } else if (kind == "sets of three") {
            // Counts by thirds: 2 copies are 0.67, and more than 3 are still 1.
            parts.push_back(double(std::min(FULL, owned(CARD, name))) / double(FULL));
        } else if (kind != "commons" || market_.cards.spell(name)->category == "common") {
            parts.push_back(owned(CARD, name) > 0);
        }
    }
    return meanOf(parts);
}

}  // namespace lab
