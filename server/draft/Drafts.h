#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "platform/data/JsonFwd.h"
#include "platform/data/Random.h"
#include "server/draft/Runs.h"
#include "wire/messages/Tournaments.h"

namespace quill {
class TournamentMode;
}

namespace server {

class Acts;
class Book;
class Currencies;
class Decks;
class MatchNews;
class Prizes;
class Room;
class Rooms;
class Sockets;
class TournamentEvents;
class Versions;
struct Act;
struct Cause;
struct Player;

/// Tournaments as players go through them: the entry, a deck that they build from offers or bring
/// along, matches until they have lost too many, and a prize. Nothing here is lost by leaving.
class Drafts {
public:
    struct Host {
        Database& database;
        Book& book;
        Currencies& currencies;
        Decks& decks;
        Prizes& prizes;
        Rooms& rooms;
        Sockets& sockets;
        TournamentEvents& events;
        Versions& versions;
    };
    Drafts(const Host& host, Acts& acts, MatchNews& news, std::uint64_t seed);

    /// Gives the player the deck of their run; false when they have none that can go on.
    bool equip(Player& player);
    /// Gives the computer one against it.
    void equipComputer(Player& computer, const Player& player);

private:
    // What players ask for.
    wire::DraftStatus start(const Act& act, const wire::StartDraft& wish);
    wire::DraftStatus pickTeam(const Act& act, const wire::PickFaction& pick);
    wire::DraftStatus pickCard(const Act& act, const wire::PickCard& pick);
    wire::DraftStatus pickDeck(const Act& act, const wire::PickDeck& pick);
    wire::DraftCompleted redeem(const Act& act, const wire::CompleteDraft& wish);
    wire::DraftCompleted withdraw(const Act& act, const wire::ForfeitDraft& wish);

    const quill::TournamentMode& modeOf(const Run& run) const;
    void pay(const Act& act, const wire::StartDraft& wish, Run& run);
    /// Ends the run, and says what came back: "paid", or "free" for an entry that cost nothing.
    std::string payBack(Run& run, const Cause& cause);
    /// Lets the player choose from the run as it is, unless its event is over.
    wire::DraftStatus choose(const Act& act, const std::function<void(Run&)>& take);
    /// What the player chooses from next; with nothing left the run can be played.
    void offer(Run& run);
    wire::DraftCompleted end(const Act& act, std::int32_t id, bool isWithdrawn);
    /// Whether its tournament has ended before the first match.
    bool isMissed(const Run& run) const;

    std::int32_t mostWins(const Run& run) const;
    std::int32_t mostLosses(const Run& run) const;
    bool isComplete(const Run& run) const;
    /// Whether its tournament is still held.
    bool isOn(const Run& run) const;
    /// Nobody plays on in a tournament that is over, but a match that has begun still counts.
    bool isOver(const Run& run) const;
    std::vector<std::string> matchesOf(const Run& run) const;  // that have yet to end
    void count(Room& room);

    // What clients are told.
    wire::DraftStatus status(const std::string& account);
    wire::TournamentRun describe(const Run& run) const;
    /// `counts` is false when nobody had time to play.
    void tellResult(const Run& run, bool counts);

    const Host host_;
    Runs runs_;
    platform::Random random_;
};

}  // namespace server
