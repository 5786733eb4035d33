#include "server/collection/Collection.h"

#include "base/JsonLists.h"
#include "server/belongings/Book.h"
#include "server/rewards/Rewards.h"
#include "server/sessions/Greeting.h"
#include "server/sessions/StartData.h"
#include "wire/messages/Api.h"

namespace server {

Collection::Collection(Book& book, Rewards& rewards, StartData& startData, Greeting& greeting) {
    greeting.add([](const std::string&, wire::Authenticated& settings) {
        settings.enableDruids = true;
        settings.setsAreOver = true;  // each faction is a set of its own
    });
    startData.add(wire::Api::CARDS, [&book](const std::string& account, wire::StartData& data) {
        json::array& cards = data.cards.emplace();
        for (const auto& [name, quantity] : book.all(account, Goods::CARD)) {
            cards.push_back({{"name", name}, {"quantity", quantity}});
        }
    });
    startData.add([&book](const std::string& account, wire::StartData& data) {
        json::array names;
        for (const auto& [name, amount] : book.all(account, Goods::CASTLE)) {
            names.emplace_back(name);
        }
        data.castles.emplace()["list"] = std::move(names);
    });
    rewards.complete<wire::CardsGift>([&book](const std::string& account, wire::CardsGift& gift) {
        gift.updates = countCards(book, account, gift.cards);
    });
}

void addCards(Book& book, const std::string& account, const std::vector<std::string>& cards,
              const Cause& cause) {
    std::map<std::string, std::int64_t> copies;
    for (const std::string& card : cards) ++copies[card];
    for (const auto& [card, count] : copies) {
        book.change(account, {Goods::CARD, card, count}, cause);
    }
}

quill::OrderedMap<std::int32_t> countCards(const Book& book, const std::string& account,
                                           const std::vector<std::string>& cards) {
    quill::OrderedMap<std::int32_t> counts;
    for (const std::string& card : cards) {
        counts[card] = std::int32_t(book.amount(account, Goods::CARD, card));
    }
    return counts;
}

}  // namespace server
