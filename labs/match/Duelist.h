#pragma once

#include <memory>
#include <optional>
#include <string>

#include "client/core/match/MatchScreen.h"
#include "rules/state/match/MatchEvent.h"
#include "server/Server.h"
#include "tests/support/Client.h"
#include "tests/support/RandomPlayer.h"

namespace lab {

/// The game's own client on a device without a screen. It logs in, looks for an opponent, and does
/// whatever the dice say until the match is over.
class Duelist : public test::Client {
public:
    Duelist(platform::Network& shared, std::uint64_t seed);

    /// Logs in with a new account.
    void connect(const server::Ports& ports);
    /// Goes on with an account that has a token already.
    void comeBack(const server::Ports& ports, const std::string& id, const std::string& token);
    void enterQueue(const std::string& deck);
    /// Both have to.
    void challenge(const std::string& friendId, const std::string& deck);
    /// Does the next things in that turn, if it is time for some.
    void play(int turn);
    /// Goes back to the start screen.
    void leave() { send(quill::MatchEvent::EXIT); }

    bool isReady() const { return isReady_; }
    /// Whether the client knows the winner, and nothing moves any more.
    bool isOver();
    /// The turn that has begun here; -1 while something moves.
    int turn();
    /// The board as this client sees it; empty without a match.
    std::string board();
    std::string userId();
    /// What this client does or waits for.
    std::string describe();

    bool hasGivenUp = false;
    int resyncs = 0;
    std::vector<std::string> errors;

private:
    bool mayOrder();
    bool giveUp();
    bool isPlaying();
    void start();
    void findServer(const server::Ports& ports);
    void pick();
    void onPicked();

    test::RandomPlayer dice_;
    platform::Random moods_;
    bool isReady_ = false;
    int actionsLeft_ = 0;  // before it ends its turn
    int turn_ = -1;
};

}  // namespace lab
