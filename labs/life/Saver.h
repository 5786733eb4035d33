#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "economy/SpecialEvent.h"
#include "labs/life/Memories.h"
#include "platform/data/Json.h"
#include "server/content/CardTable.h"
#include "server/packs/PackTable.h"
#include "server/quests/QuestTable.h"
#include "server/store/StoreTable.h"
#include "tests/support/LocalServer.h"
#include "tests/support/network/MemoryNetwork.h"
#include "wire/MessageCodec.h"

namespace lab {

/// The server of a town whose players save their points, and what there is to be had.
struct Market {
    explicit Market(const json::object& tables);

    double now() const { return double(clock.wallTime()) / 1000; }
    static constexpr const char* VERSION = "v2";

    const json::object& content;
    server::CardTable cards{content};
    server::StoreTable store{content};
    server::PackTable packs{content};
    server::QuestTable quests{content};
    std::vector<std::shared_ptr<quill::SpecialEvent>> events;
    std::vector<const quill::StoreItem*> offers;  // of the shop, in the order of the content
    Memories memories;
    platform::MemoryNetwork network;
    platform::Clock clock;
    platform::Tweener tweener{clock};
    test::LocalServer server{network, clock, tweener};
};

/// A player who does quests, opens packs, scrapes what is too much, and buys what brings most of
/// what is missing. Asks the server by the messages of a client.
class Saver {
public:
    Saver(Market& market, int matchesADay, std::uint64_t seed);

    /// A new day: the free letter and new quests.
    void wakeUp();
    /// The deck for the next match.
    std::size_t chooseDeck();
    /// What the player did in it.
    void tell(std::size_t deck, bool isWon);
    /// Looks what it has brought.
    void rest();
    /// The end of a day.
    void spend();

    struct Evening {
        double left;    // points
        double earned;  // points
        bool isUseful;  // something was in reach
    };
    /// How much there is of all there could be, from 0 to 1.
    double share(std::string_view kind) const;

    const std::string& id() const { return id_; }
    const int matchesADay;
    int matches = 0;
    int matchesToNewDeck = 0;  // 0 until it is there
    std::vector<Evening> evenings;

private:
    struct Offer {
        double use;  // for a point
        double price;
        std::function<void()> get;
    };

    void logIn();
    void join();
    void leave();
    json::object ask(const char* route, json::object message, std::string_view answer);
    json::object hear(std::string_view route);
    /// What the player owns, as the book says.
    void look();

    void openPacks();
    void scrapeSurplus();
    void buy(const quill::StoreItem& item);
    void write(const std::string& card, double price);
    void buyCastles();
    void buyShinyOnes();
    std::vector<Offer> offers();
    void offerCards(std::vector<Offer>& offers);
    void offerGoods(std::vector<Offer>& offers);
    double useOf(const std::string& card, std::int64_t copies = 1) const;
    double useOfPack(const std::string& pack) const;
    double priceOf(const std::string& card) const;
    std::int64_t owned(std::string_view kind, std::string_view name = {}) const;
    double points() const { return double(owned("points")); }

    Market& market_;
    platform::Random dice_;
    std::string password_, id_, token_;
    std::unique_ptr<platform::Connection> line_;
    quill::FrameReader reader_;
    int requests_ = 0;
    std::map<std::pair<std::string, std::string>, std::int64_t, std::less<>> owned_;
    std::int64_t dawn_ = 0;  // the last line of the book before this day
};

}  // namespace lab
