#pragma once

#include <array>
#include <limits>
#include <string>

#include "labs/match/Duelist.h"
#include "tests/support/Folder.h"
#include "tests/support/LocalServer.h"
#include "tests/support/network/MemoryNetwork.h"

namespace lab {

/// Two devices, the server and the network between them, in one process and one time.
class Duel {
public:
    Duel(std::uint64_t seed, const std::string& content, bool hasFaults);

    /// Plays one match to its end, or to the beginning of that turn. Empty, or what went wrong.
    std::string play(int untilTurn = std::numeric_limits<int>::max());
    /// Lets both rest.
    void rest(double seconds);
    /// The state of the match as the server has it.
    std::string boardOfServer();
    int turns() const { return turns_; }

    platform::MemoryNetwork network;
    Duelist ann;
    Duelist ben;
    test::LocalServer server{network, ann.clock, ann.tweener};

private:
    /// The line is cut or silent for a while, the server is killed and started again, or a player
    /// goes to another screen or to sleep.
    void breakSomething();
    void wakeBoth();
    /// Lets time pass until the next thing happens, or so many seconds at most.
    void pass(double longest);
    bool wait(const std::function<bool()>& over, double longest);
    std::string compare();
    /// Empty when all three name the same winner.
    std::string winners();

    test::Folder folder_;  // of the server
    platform::Random troubles_;
    bool hasFaults_;
    double nextTrouble_ = 0;
    double pluggedInAt_ = 0;
    std::array<std::string, 2> decks_;
    int turns_ = 0;
};

}  // namespace lab
