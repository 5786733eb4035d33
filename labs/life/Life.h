#pragma once

#include <array>
#include <cstdint>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "labs/life/Truth.h"
#include "labs/life/Vandal.h"
#include "labs/life/Villager.h"
#include "labs/match/Duelist.h"
#include "platform/data/Json.h"
#include "tests/support/Folder.h"
#include "tests/support/LocalServer.h"
#include "tests/support/SeededSecrets.h"
#include "tests/support/TappedNetwork.h"
#include "tests/support/network/MemoryNetwork.h"

namespace lab {

struct LifeOptions {
    int players = 10;
    int days = 30;
    std::uint64_t seed = 1;
    bool hasFaults = false;
    bool hasVandals = false;
};

/// Players who live with the real server, in one process and a time of their own. After each thing
/// that they do, client and server must agree on what they own, and the book must add up.
class Life {
public:
    Life(const LifeOptions& options, json::object content);

    /// Lives all days; whether nothing was wrong. Prints what was, and one line at the end.
    bool live();
    /// What everybody did, and when. The same seed tells the same one.
    const std::vector<std::string>& story() const { return story_; }

private:
    struct House {
        std::unique_ptr<Villager> villager;
        std::unique_ptr<Villager> former;  // on another device, where the player was before
        std::string deed = "begins";       // the last one
        std::string wrong = {};            // as far as anybody has looked
        bool isSettled = false;
    };

    void pass(double longest);
    /// Lets time pass until nobody does anything any more.
    void settle();
    bool isSettled();
    bool look(House& house);
    void liveOneDay();
    void plugIn();
    void breakSomething();
    void letVandalsIn();

    House& anyHouse() { return houses_[dice_.below(houses_.size())]; }
    std::unique_ptr<Villager> makeVillager();
    /// The player closes the game, whatever it does, and starts it again.
    void beginAnew(House& house);
    /// The player goes on with another device.
    void move(House& house);
    /// Each of two players logs in where the other one was.
    void swap(House& one, House& other);
    void drawMatches();
    void drawMatch(std::array<House*, 2> houses, bool isRanked);
    void tellOfMatch(const std::string& player);
    void playMatch(House& one, House& other);
    void beginNextDay();

    /// Empty when the client knows what its player owns.
    std::string difference(House& house);
    void complainOf(House& house);
    void checkBook();
    /// What no client may cause, whatever it says.
    void checkServer();
    void complain(const std::string& what);

    test::SeededSecrets secrets_;
    platform::MemoryNetwork network_;
    test::TappedNetwork tapped_{network_};
    platform::Clock clock_{1'700'000'000'000};
    platform::Tweener tweener_{clock_};
    test::Folder folder_;
    test::LocalServer server_{network_, clock_, tweener_};
    Village village_;
    Truth truth_{server_, *village_.content};
    std::vector<House> houses_;
    std::vector<Duelist*> duelists_;
    std::vector<std::unique_ptr<Vandal>> vandals_;
    platform::Random dice_;
    LifeOptions options_;
    std::vector<std::string> story_;
    double pluggedInAt_ = std::numeric_limits<double>::infinity();
    int day_ = 0;
    int acts_ = 0;
    int differences_ = 0;
    int lost_ = 0;
    int doubled_ = 0;
};

}  // namespace lab
