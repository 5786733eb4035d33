#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Chain.h"
#include "platform/data/Json.h"
#include "server/Server.h"
#include "tests/support/Client.h"

namespace lab {

/// Where players live.
struct Village {
    platform::Network& network;
    server::Ports ports;
    std::string version;  // of the content, whose download everybody is spared
    std::shared_ptr<const json::object> content;
    int people = 0;

    /// What the player of that number is called, once they have a name.
    static std::string nameOf(std::size_t number) { return "Hare" + std::to_string(number); }
    /// What the server's owner gives to whoever knows the word.
    static json::array codes() {
        return {{{"code", "CLOVER"}, {"reward", {"cardPoints,60", "pack,mini_pack"}}},
                {{"code", "BURROW"}, {"reward", {"castleEarned,helm", "silverAward,5"}}}};
    }
};

/// The game's own client on a device without a screen, whose player does whatever the dice say.
class Villager : public test::Client {
public:
    Villager(const Village& village, std::uint64_t seed);

    /// Begins with a new account.
    void arrive();
    /// The game has begun anew on the device on which that client was.
    void comeBack(Villager& before);
    /// Logs in to the account of that name, whoever plays here.
    void logIn(std::string name);

    /// Begins something; its name, or empty when there is nothing to do.
    std::string act();
    /// Asks what a match has brought, as after its end.
    void hearResult(const std::string& match);
    /// Whether all that was begun is over.
    bool isQuiet();
    /// What the client waits for.
    std::string describe();
    std::string userId();
    /// Empty until the account can be played from other devices.
    std::string loginName();
    // Clients ask for them only when somebody looks.
    bool knowsRank();
    bool knowsQuests();
    bool knowsTournaments();

    // ---- For the player's habits ----

    /// The player does nothing else until it is over.
    void run(quill::Chain<> chain);
    /// Says yes in the window, when it is open.
    bool confirm(const char* window);
    const std::string& version() const { return village_.version; }
    /// Of the player's own, or empty.
    std::string anyUsableDeck();
    std::string anyName() { return Village::nameOf(dice.below(std::size_t(village_.people))); }
    template <class List>
    const auto& any(const List& list) {
        return list[dice.below(std::size(list))];
    }

    platform::Random dice;
    std::vector<std::string> errors;

private:
    void startClasses();
    void findServers();
    quill::Chain<> askForAccount(std::string name);
    void loadAll();
    void onReboot();
    quill::Chain<> askForResult(std::string match);
    bool answerQuestion();
    void closeWindows();
    bool secureAccount();

    const Village& village_;
    std::string wanted_;  // the account that the player has asked for; empty: one of this device
    std::string knownResult_;  // of that match
    bool isLoaded_ = false;
    int underWay_ = 0;
};

}  // namespace lab
