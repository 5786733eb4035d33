#pragma once

#include <cstdint>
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
class Peer;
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
    json::object start(const Act& act, const wire::StartDraft& wish);
    json::object pickTeam(const Act& act, const wire::PickFaction& pick);
    json::object pickCard(const Act& act, const wire::PickCard& pick);
    json::object pickDeck(const Act& act, const wire::PickDeck& pick);
    wire::DraftCompleted redeem(const Act& act, const wire::CompleteDraft& wish);
    wire::DraftCompleted withdraw(const Act& act, const wire::ForfeitDraft& wish);

    const quill::TournamentMode& modeOf(const Run& run) const;
    void pay(const Act& act, const wire::StartDraft& wish, Run& run);
    /// Ends the run, and says what came back: "paid", or "free" for an entry that cost nothing.
    std::string payBack(Run& run, const Cause& cause);
    /// Lets the player choose from the run as it is, unless its event is over.
    using Choice = void (Drafts::*)(const std::string& chosen, Run& run);
    json::object choose(const Act& act, const std::string& chosen, Choice choice);
    void takeTeam(const std::string& team, Run& run);
    void takeCard(const std::string& card, Run& run);
    void takeDeck(const std::string& deckId, Run& run);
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
    json::array matchesOf(const Run& run) const;  // that have yet to end
    void count(Room& room);

    // What clients are told.
    json::object status(const std::string& account);
    json::object describe(const Run& run) const;
    /// `counts` is false when nobody had time to play.
    void tellResult(const Run& run, bool counts);

    const Host host_;
    Runs runs_;
    platform::Random random_;
};

}  // namespace server
