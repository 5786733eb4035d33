#include "server/matches/Rooms.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <limits>

#include "platform/data/Json.h"
#include "platform/tween/Tweener.h"
#include "rules/state/content/Content.h"
#include "server/accounts/Accounts.h"
#include "server/content/Newest.h"
#include "server/matches/ComputerPlayer.h"
#include "server/matches/MatchNews.h"
#include "server/matches/NewMatch.h"
#include "server/matches/computer/PlainCards.h"
#include "server/matches/computer/Planner.h"
#include "server/sessions/StartData.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"
#include "wire/messages/Matchmaking.h"

namespace server {

namespace {

constexpr std::size_t ID_LENGTH = 16;
constexpr double BETWEEN_LOOKS = 30;  // seconds
constexpr std::size_t MOST_UNFINISHED = 10;

// Honest clients say 3.5 KB at most, when they describe a full board.
constexpr std::size_t LONGEST_ACTION = 16 << 10;
constexpr std::size_t LONGEST_SIGN = 1 << 10;

// What players pay for what takes the server longer than most messages.
constexpr double SECONDS_A_MATCH = 0.03;

// Clock::seconds() begins at 0 with each start, and a match may be older than that.
constexpr double NEVER = -std::numeric_limits<double>::infinity();

}  // namespace

Rooms::Rooms(const Machine& machine, Database& database, Book& book, Workers& workers,
             Sockets& sockets, Accounts& accounts, Versions& versions, MatchNews& news,
             StartData& startData, const std::string& payloadKey, std::uint64_t seed)
    : machine_(machine),
      database_(database),
      sockets_(sockets),
      accounts_(accounts),
      versions_(versions),
      store_(database),
      results_(database, book, versions),
      handicaps_(database, news),
      random_(seed),
      host_{machine,
            store_,
            news,
            [this, &workers](const std::string& user, Workers::Job job) {
                const auto peers = sockets_.peersOf(user, GAME_SERVER);
                return workers.run(peers.empty() ? user : peers.front()->address(), std::move(job));
            },
            random_,
            payloadKey,
            [this](const std::string& match, const std::string& user, std::string_view route,
                   json::object message) { tell(match, user, route, std::move(message)); },
            [this](const std::string& user, double seconds) { charge(user, seconds); },
            [this](const std::string& user) {
                const auto busy = busyUntil_.find(user);
                return busy == busyUntil_.end() ? NEVER : busy->second;
            },
            [this](Room& room) { end(room); }} {
    startData.add([this](const std::string& user, wire::StartData& data) {
        data.matches = unseen(user);
        data.scenarioComplete = results_.wonScenarios(user);
    });
    sockets.whenJoined(GAME_SERVER, [this](Peer& peer) { comeBack(peer); });
    sockets.add(Access::PLAYERS, this, &Rooms::getMatch);
    sockets.add(Access::PLAYERS, this, &Rooms::enter);
    sockets.add(Access::PLAYERS, this, &Rooms::redeem);
    const auto act = [this](Peer& peer, const quill::Received& message) {
        if (Room* room = roomOf(peer)) room->act(peer.account(), message.values());
    };
    sockets.add(wire::DoAction::ROUTE, Access::PLAYERS, act, LONGEST_ACTION);
    add(&Room::pick);
    add(&Room::resend);
    add(&Room::endSilentTurn);
    add(&Room::showInterface);
    add(&Room::showEmote);
    // Who shows the match is known from its entry.
    sockets.ignore<wire::ClientHasEntered>();
    sockets.ignore<wire::EndTurnReceived>();
}

Rooms::~Rooms() = default;

template <class Message>
void Rooms::add(void (Room::*method)(const std::string& user, const Message& message)) {
    const auto handle = [this, method](Peer& peer, const quill::Received& message) {
        Room* room = roomOf(peer);
        if (room) (room->*method)(peer.account(), wire::read<Message>(message));
    };
    sockets_.add(Message::ROUTE, Access::PLAYERS, handle, LONGEST_SIGN);
}

/// Somebody may begin matches without ever ending one.
void Rooms::giveUpOldest(const std::string& user) {
    const auto matches = store_.unfinished(user);
    if (matches.size() < MOST_UNFINISHED) return;
    if (Room* room = find(matches.front())) room->surrender(user);
}

int Rooms::goEasy(const MatchKind& kind, std::array<Player, 2>& players,
                  const quill::Content& content) const {
    const auto computer = std::ranges::find_if(players, &Player::isComputer);
    if (computer == players.end()) return 0;
    const int handicap = handicaps_.of(players[players[0].isComputer ? 1 : 0].id);
    const bool isReadyMade = kind.scenario.empty() && !kind.isSealed;
    if (isReadyMade && handicap >= PLAIN_HANDICAP) {
        computer->cards = readOnce<PlainCards>(content).simplify(computer->cards);
    }
    return handicap;
}

void Rooms::open(const MatchKind& kind, std::array<Player, 2> players) {
    for (const Player& player : players) {
        if (!player.isComputer) giveUpOldest(player.id);
    }
    const std::string id = platform::secretText(ID_LENGTH);
    const std::string version = versions_.newest();
    const auto content = versions_.content(version);
    const json::object& tables = *content->tables();
    const int handicap = goEasy(kind, players, *content);
    BeginState begin = beginMatch(id, version, tables, kind, players, random_);
    // Who begins is chance; lessons have an order of their own.
    if (kind.scenario.empty() && random_.below(2) == 1) {
        begin.state["turn"] = begin.record.turn = players[1].id;
    }
    begin.record.begun = double(machine_.clock.wallTime()) / 1000;
    begin.record.newness = handicap;
    const auto computer = std::ranges::find_if(players, &Player::isComputer);
    const auto nameOf = [](const Player& player) { return player.isComputer ? "" : player.id; };
    store_.add(id, nameOf(players[0]), nameOf(players[1]),
               {.match = begin.record.save(),
                .matchData = std::move(begin.state),
                .computer = computer == players.end() ? "" : computer->id});
    const Room* room = find(id);
    for (const Player& player : players) {
        if (player.isComputer) continue;
        for (const auto& peer : sockets_.peersOf(player.id, GAME_SERVER)) call(*peer, *room);
    }
    machine_.log.info("match {} begins: {} against {}", id, players[0].id, players[1].id);
}

void Rooms::end(Room& room) {
    database_.atomically([&] {
        if (!store_.finish(room.id(), room.winner())) return;
        host_.news.over(room);
        for (const std::string& user : room.people()) {
            if (!room.counts(user)) continue;
            database_.afterwards(
                [this, user, until = room.countsFrom(user)] { busyUntil_[user] = until; });
            const auto& teams = room.record().teamsOf(user);
            host_.news.done(user, room.record(), {.counter = "match", .teams = teams});
            if (room.winner() != user) continue;
            host_.news.done(user, room.record(), {.counter = "win", .teams = teams});
        }
    });
}

void Rooms::call(Peer& peer, const Room& room) const {
    peer.send(wire::MatchMade{room.id(), GAME_SERVER, room.recordFor(peer.account())});
}

bool Rooms::callAgain(Peer& peer) {
    const auto matches = store_.unfinished(peer.account());
    if (matches.empty()) return false;
    const Room* room = find(matches.back());
    if (!room) return false;
    if (!room->hasEntered(peer.account())) call(peer, *room);
    return true;
}

void Rooms::callOff(const std::string& user, std::string_view wishId) {
    if (wishId.empty()) return;
    for (const std::string& id : store_.unfinished(user)) {
        const Room* room = find(id);
        if (!room || room->hasEntered(user)) continue;
        if (room->record().wishId != wishId) continue;
        rooms_.erase(id);
        store_.hide(id);
    }
}

bool Rooms::callBack(Peer& peer) {
    for (const std::string& id : store_.unfinished(peer.account())) {
        const Room* room = find(id);
        if (!room || !room->isSerious()) continue;
        call(peer, *room);
        return true;
    }
    return false;
}

Room* Rooms::find(const std::string& id) {
    const auto found = rooms_.find(id);
    // What couldn't be kept has never happened, and the clients say it again.
    if (found != rooms_.end() && found->second->isWhole()) return found->second.get();
    auto room = restore(id);
    if (!room) {
        rooms_.erase(id);
        return nullptr;
    }
    if (rooms_.empty()) machine_.tweener.after(BETWEEN_LOOKS, life_, [this] { tidy(); });
    return (rooms_[id] = std::move(room)).get();
}

/// Damage costs the match and nothing else, whoever asks for it.
std::unique_ptr<Room> Rooms::restore(const std::string& id) {
    try {
        const auto entry = store_.find(id);
        if (!entry) return nullptr;
        const std::string version = MatchRecord::read(entry->begin.match).version;
        return std::make_unique<Room>(host_, *entry, versions_.content(version));
    } catch (const Damaged& damage) {
        return lose(id, damage.what());
    } catch (const NoContent& damage) {
        return lose(id, damage.what());
    }
}

std::nullptr_t Rooms::lose(const std::string& id, std::string_view reason) {
    machine_.log.error("match {} is lost: {}", id, reason);
    store_.hide(id);
    return nullptr;
}

Room* Rooms::findFor(const std::string& player, const std::string& id) {
    Room* room = find(id);
    return room && room->isPlayer(player) ? room : nullptr;
}

void Rooms::tidy() {
    std::erase_if(rooms_, [this](const auto& entry) { return !isWanted(*entry.second); });
    std::erase_if(shown_, [this](const auto& entry) {
        return !rooms_.contains(entry.second) && !isThere(entry.first);
    });
    if (rooms_.empty()) return;
    machine_.tweener.after(BETWEEN_LOOKS, life_, [this] { tidy(); });
    std::vector<std::string> broken;
    for (const auto& [id, room] : rooms_) {
        if (!room->isWhole()) broken.push_back(id);
    }
    // A computer can't say again what it did.
    for (const std::string& id : broken) find(id);
    for (const auto& [id, room] : rooms_) {
        if (room->isWhole()) room->endWhenLeft();
    }
}

/// Whoever has yet to finish a match may still come to it, and some are lost for whoever doesn't.
/// One that is over is seldom asked for.
bool Rooms::isWanted(Room& room) const {
    const bool isOver = room.isWhole() && !room.winner().empty();
    const auto isHere = [this](const std::string& user) { return isThere(user); };
    return !isOver && (room.isLostByAbsence() || std::ranges::any_of(room.people(), isHere));
}

bool Rooms::isThere(const std::string& user) const { return sockets_.isHere(user, GAME_SERVER); }

Room* Rooms::roomOf(const Peer& peer) {
    const auto shown = shown_.find(peer.account());
    return shown == shown_.end() ? nullptr : find(shown->second);
}

json::array Rooms::unfinished(const std::string& user) {
    json::array records;
    for (const std::string& id : store_.unfinished(user)) {
        if (const Room* room = find(id)) records.push_back(room->recordFor(user));
    }
    return records;
}

json::array Rooms::unseen(const std::string& user) {
    json::array records = unfinished(user);
    const auto last = store_.finished(user, 1);
    if (!records.empty() || last.empty() || results_.isRedeemed(last[0], user)) return records;
    if (const Room* room = find(last[0])) records.push_back(room->recordFor(user));
    return records;
}

void Rooms::tell(const std::string& match, const std::string& user, std::string_view route,
                 json::object message) {
    const auto shown = shown_.find(user);
    if (shown == shown_.end() || shown->second != match) return;
    sockets_.tell(user, GAME_SERVER, route, message);
}

void Rooms::charge(const std::string& user, double seconds) {
    const auto peers = sockets_.peersOf(user, GAME_SERVER);
    if (!peers.empty()) peers.front()->charge(seconds);
}

void Rooms::comeBack(Peer& peer) {
    std::string& shown = shown_[peer.account()];
    if (shown.empty()) {
        // The server itself may have begun anew. A client that shows no match takes no notice.
        // It may also have missed the last blow of one that is over.
        auto matches = store_.unfinished(peer.account());
        if (matches.empty()) matches = store_.finished(peer.account(), 1);
        if (!matches.empty()) shown = matches.back();
    }
    // Most players come after a match. Who has its result lacks too little to have it made anew.
    if (!rooms_.contains(shown) && results_.isRedeemed(shown, peer.account())) return;
    if (Room* room = find(shown)) room->comeBack(peer.account());
}

void Rooms::getMatch(Peer& peer, const wire::GetMatch& message) {
    peer.charge(SECONDS_A_MATCH);
    Room* room = findFor(peer.account(), message.matchId);
    peer.send(room ? room->describe(peer.account()) : wire::MatchLoaded{message.matchId});
}

void Rooms::enter(Peer& peer, const wire::EnteredMatch& message) {
    Room* room = findFor(peer.account(), message.matchId);
    if (!room) return;
    shown_[peer.account()] = room->id();
    room->enter(peer.account());
}

// Without an answer the client asks again.
void Rooms::redeem(Peer& peer, const wire::RedeemMatch& message) {
    Room* room = findFor(peer.account(), message.matchId);
    if (!room) return;
    if (room->winner().empty()) return room->seekEnd(peer.account());
    // It may have failed when the match ended.
    host_.over(*room);
    wire::MatchRedeemed result =
        results_.redeem(room->id(), peer.account(), room->scenario(), room->winner());
    result.isDeserted = room->isDeserted();
    peer.send(std::move(result));
}

}  // namespace server
