#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/Chain.h"
#include "platform/data/Json.h"
#include "server/Server.h"
#include "tests/support/Client.h"

namespace quill {
struct UserPack;
}

namespace lab {

/// The game's own client on a device without a screen, whose player does whatever the dice say with
/// what they own: buys and opens packs, writes and scrapes cards, builds decks.
class Villager : public test::Client {
public:
    /// `content` spares it the download of the version of that name.
    Villager(platform::Network& shared, std::uint64_t seed, const std::string& version,
             std::shared_ptr<const json::object> content);

    /// Logs in with a new account, and loads all that it has.
    void arrive(const server::Ports& ports);
    /// The game has begun anew on the device on which that client was.
    void comeBack(const server::Ports& ports, Villager& before);

    /// Begins something; its name, or empty when there is nothing to do.
    std::string act();
    /// Whether all that was begun is over.
    bool isQuiet();
    std::string userId();
    /// What the client believes its player to own, by kind and name as in the server's book.
    std::map<std::string, std::int64_t> belongings();

    std::vector<std::string> errors;

private:
    void addScreens();
    void connect(const server::Ports& ports);
    void loadAll();
    /// What the screens of the shop will do.
    void run(quill::Chain<> chain);
    quill::Chain<> askToBuy(std::string item, bool useSilverExchange);
    quill::Chain<> askForTheCardOfTheDay();
    void open(const quill::UserPack& pack, bool isFree);
    void confirm(const char* window);
    template <class List>
    const auto& any(const List& list) {
        return list[dice_.below(list.size())];
    }

    bool buy();
    bool buyCardOfTheDay();
    bool openPack();
    bool openFreePack();
    bool writeCard();
    bool scrapeCard();
    bool cleanUp();
    bool editDeck();
    bool makeDeck();
    bool deleteDeck();

    platform::Random dice_;
    bool isLoaded_ = false;
    int underWay_ = 0;
};

}  // namespace lab
