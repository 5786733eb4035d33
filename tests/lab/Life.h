#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/data/Json.h"
#include "platform/net/MemoryNetwork.h"
#include "tests/lab/Villager.h"
#include "tests/support/Folder.h"
#include "tests/support/LocalServer.h"

namespace lab {

struct LifeOptions {
    int players = 10;
    int days = 30;
    std::uint64_t seed = 1;
    bool hasFaults = false;
};

/// Players who live with the real server, in one process and a time of their own. After each thing
/// that they do, client and server must agree on what they own, and the book must add up.
class Life {
public:
    Life(const LifeOptions& options, json::object content);

    /// Lives all days; whether nothing was wrong. Prints what was, and one line at the end.
    bool live();

private:
    struct House {
        std::unique_ptr<Villager> villager;
        std::string deed;  // the last one
    };

    void pass(double longest);
    /// Lets time pass until nobody does anything any more.
    void settle();
    void liveOneDay();
    void playMatches();
    void plugIn();
    void breakSomething();
    std::unique_ptr<Villager> makeVillager();
    /// The player closes the game, whatever it does, and starts it again.
    void beginAnew(House& house);
    void beginNextDay();
    /// Empty when the client knows what its player owns.
    std::string difference(House& house);
    void compareAll();
    void checkBook();
    void complain(const std::string& what);

    std::shared_ptr<const json::object> content_;
    platform::MemoryNetwork network_;
    platform::Clock clock_{1'700'000'000'000};
    platform::Tweener tweener_{clock_};
    test::Folder folder_;
    test::LocalServer server_{network_, clock_, tweener_};
    std::vector<House> houses_;
    platform::Random dice_;
    LifeOptions options_;
    double pluggedInAt_ = std::numeric_limits<double>::infinity();
    int day_ = 0;
    int acts_ = 0;
    int differences_ = 0;
    int lost_ = 0;
    int doubled_ = 0;
};

}  // namespace lab
