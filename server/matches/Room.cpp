#include "server/matches/Room.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <cmath>

#include "platform/data/Cipher.h"
#include "platform/data/Encoding.h"
#include "rules/match/MatchData.h"
#include "rules/match/MatchDataDtoBuilder.h"
#include "rules/match/MatchState.h"
#include "server/LogText.h"
#include "server/Workers.h"
#include "server/matches/ComputerPlayer.h"

namespace server {

namespace {

namespace MatchState = quill::MatchState;

constexpr double SECONDS_TO_COME = 20;  // for the second player, until the first one's clock runs
constexpr double SECONDS_TO_PICK = 45;
constexpr double SECONDS_A_TURN = 75;
constexpr double WITHOUT_CLOCK = 24 * 3600;
// Whoever is still heard may end the turn a little late.
constexpr double LATEST_END = 15;
constexpr double SILENCE = 10;
constexpr double SECONDS_TO_THINK = 0.28;  // for a turn of the computer
constexpr double SECONDS_TO_SHOW = 4;      // an action of the computer
constexpr std::size_t MOST_EARLY = 200;

std::string text(const json::object& message, std::string_view name) {
    return quill::toPlainText(platform::member(message, name));
}
std::int32_t whole(const json::object& message, std::string_view name) {
    return quill::toWhole(platform::member(message, name));
}

/// An error costs the computer the rest of its turn, and other matches nothing.
Plan think(const Situation& situation, const std::shared_ptr<const quill::Content>& content,
           spdlog::logger& log) {
    try {
        return planTurn(situation, content);
    } catch (const std::exception& error) {
        log.error("the computer can't think: {}", error.what());
        return {};
    }
}

}  // namespace

Room::Room(Host& host, const MatchStore::Entry& entry,
           std::shared_ptr<const quill::Content> content)
    : host_(host), match_(entry, std::move(content), host.store, host.random) {
    const std::string computer = text(entry.begin, "computer");
    for (std::size_t i = 0; i < 2; ++i) {
        sides_[i].id = text(match_.record(), i == 0 ? "player1" : "player2");
        sides_[i].isComputer = sides_[i].id == computer;
    }
    startClock();
    if (match_.hasBegun()) {
        // The server may have been killed before the computer had thought, or the end was known.
        afterwards();
    } else if (!match_.isPicking()) {
        beginGame();
    }
}

Room::~Room() = default;

double Room::now() const { return host_.machine.clock.seconds(); }

bool Room::isPlayer(std::string_view user) const {
    return sides_[0].id == user || sides_[1].id == user;
}

// ---- Starting hands ----

void Room::pick(const std::string& user, const std::vector<std::int32_t>& replace) {
    side(user).heardAt = now();
    // The client asks again until it has heard the answer.
    if (!match_.isPicking(user)) return tellPicks(user, user);
    match_.pick(user, replace);
    if (!side(user).isComputer) tellPicks(user, user);
    const Side& opponent = other(user);
    if (!opponent.isComputer && !match_.isPicking(opponent.id)) tellPicks(opponent.id, user);
    if (!match_.isPicking()) beginGame();
}

/// Whoever hasn't come by then doesn't keep the other one waiting for ever.
void Room::startPicks() {
    if (picksEndAt_ > 0 || !match_.isPicking() || !hasClock()) return;
    picksEndAt_ = now() + SECONDS_TO_PICK;
    for (const Side& each : sides_) {
        if (!each.isComputer) tellPicksClock(each);
    }
}

void Room::tellPicksClock(const Side& player) {
    const double left = picksEndAt_ - now();
    host_.tell(*this, player.id, "startPicksBeginTimer",
               {{"matchId", id()}, {"turnExpiresIn", std::ceil(left)}});
}

void Room::endPicks() {
    if (picksEndAt_ > 0 && now() >= picksEndAt_) keepAllPicks();
}

void Room::keepAllPicks() {
    for (const Side& each : sides_) {
        if (match_.isPicking(each.id)) pick(each.id, {});
    }
}

json::object Room::picksOf(const std::string& user, bool isOwn) const {
    const json::object& hand = match_.firstHand(user);
    const json::object& deck = match_.firstDeck(user);
    return {{"forUser", user},
            {"deck", encipher(deck)},
            {"spellHand", isOwn ? json::value(hand) : json::value(encipher(hand))},
            {"handCount", hand.at("cardHandWithData").get_array().size()},
            {"deckCount", deck.at("spells").get_array().size()}};
}

/// Tells one player whose picks are complete. With their own come those of a quicker opponent.
void Room::tellPicks(const std::string& user, const std::string& ofWhom) {
    const bool isOwn = user == ofWhom;
    json::object message = picksOf(ofWhom, isOwn);
    message["matchId"] = id();
    message["gameState"] = match_.isPicking() ? MatchState::MULLIGAN : MatchState::STARTING;
    const std::string& opponent = other(user).id;
    if (isOwn && !match_.isPicking(opponent)) message["opponentReady"] = picksOf(opponent, false);
    host_.tell(*this, user, "startPicksComplete", std::move(message));
}

// ---- The first turn ----

void Room::beginGame() {
    match_.begin();
    startClock();
    afterwards();
}

void Room::tellBegin(Side& player) {
    player.owesBegin = false;
    host_.tell(*this, player.id, "gameBegin",
               {{"matchId", id()},
                {"turnExpiresIn", secondsLeft()},
                {"randomEnemyList", match_.firstLists().at("randomEnemyList")},
                {"randomCardList", match_.firstLists().at("randomCardList")}});
}

// ---- Clients that come and go ----

json::object Room::recordFor(const std::string& user) const {
    json::object record = match_.record();
    record["gameState"] = match_.isPicking() ? MatchState::MULLIGAN : MatchState::MAIN;
    const json::value& names = platform::member(record, "names");
    record["oppName"] = platform::member(names, other(user).id);
    return record;
}

json::object Room::describe(const std::string& user) {
    Side& player = side(user);
    // What the client did on the board that it gives up now must not happen on the new one.
    player.early.clear();
    player.mayLack = false;
    player.isReloaded = true;
    json::object match = recordFor(user);
    // Where nobody chooses a hand, the first turn has begun before the player came. They see it
    // from its beginning.
    const bool hasActions = std::ranges::any_of(
        sides_, [this](const Side& each) { return match_.ordinal(each.id) > 0; });
    const bool isNew = !match_.hasBegun() || (!hasActions && !player.hasEntered);
    json::object state = isNew ? match_.beginning() : board().save();
    player.owesBegin = isNew;
    state["v2BeginGameRequired"] = isNew;
    json::object ordinals;
    for (const Side& each : sides_) ordinals[each.id] = match_.ordinal(each.id);
    state["actionOrdinals"] = std::move(ordinals);
    quill::MatchDataDtoBuilder::compress(state);
    json::object answer = {{"match", std::move(match)}, {"matchData", std::move(state)}};
    if (!isNew) {
        answer["turnExpiresIn"] = secondsLeft();
        answer["supportContext"] = match_.support();
        if (!winner().empty()) answer["match"].get_object()["gameState"] = MatchState::FINISHED;
    }
    // The hands and decks of both players are in it.
    return {{"matchId", id()}, {"response", encipher(answer)}};
}

void Room::enter(const std::string& user) {
    Side& player = side(user);
    player.hasEntered = true;
    player.heardAt = now();
    if (!match_.isPicking()) {
        if (player.owesBegin) return tellBegin(player);
        return host_.tell(*this, user, "syncTimers",
                          {{"matchId", id()},
                           {"turnExpiresIn", secondsLeft()},
                           {"turnCount", board().turnCount}});
    }
    if (picksEndAt_ > 0) return tellPicksClock(player);
    const bool isComplete = std::ranges::all_of(
        sides_, [](const Side& each) { return each.hasEntered || each.isComputer; });
    if (isComplete) return startPicks();
    host_.machine.tweener.after(SECONDS_TO_COME, life_, [this] { startPicks(); });
}

void Room::comeBack(const std::string& user) {
    side(user).mayLack = true;
    if (!match_.hasBegun() || board().turnCount == 0) {
        return host_.tell(*this, user, "forceReloadMatch", {{"matchId", id()}});
    }
    // Who lacks others before it asks for them.
    const json::object& last = match_.last(other(user).id);
    if (!last.empty()) tellAction(user, last);
}

void Room::resend(const std::string& user, std::string_view fromUser, std::int32_t fromOrdinal) {
    if (side(user).owesBegin || fromOrdinal >= match_.ordinal(side(fromUser).id)) return;
    for (const json::object& action : match_.actions()) {
        if (text(action, "userId") != fromUser || whole(action, "ordinal") < fromOrdinal) continue;
        tellAction(user, action);
    }
}

void Room::tellAction(const std::string& user, json::object action, std::string_view route) {
    // The clock of the turn that it has begun moves on.
    if (whole(action, "turnCount") + 1 == board().turnCount) {
        action["turnExpiresIn"] = secondsLeft();
    }
    host_.tell(*this, user, route, {{"matchId", id()}, {"action", std::move(action)}});
}

void Room::showInterface(const std::string& user, json::object message) {
    message["matchId"] = id();
    host_.tell(*this, other(user).id, "v2ShowInterfaceEvent", std::move(message));
}

void Room::showEmote(const std::string& user, const std::string& emote, const std::string& piece) {
    host_.tell(*this, other(user).id, "enemyEmote",
               {{"matchId", id()},
                {"from", user},
                {"emoteId", emote},
                {"instanceId", quill::textOrNull(piece)}});
}

// ---- Actions ----

void Room::act(const std::string& user, const json::object& message) {
    Side& player = side(user);
    player.heardAt = now();
    // The answer to a question from before belongs to a board that the client has given up.
    if (player.isReloaded && message.contains("backlogRequestId")) return;
    // Who gives up doesn't choose a hand first.
    if (!match_.hasBegun() && text(message, "type") == "surrender") keepAllPicks();
    if (!match_.hasBegun() || !isInOrder(player, message)) return;
    actNow(player, message);
    while (const auto next = player.early.extract(match_.ordinal(user))) {
        actNow(player, next.mapped());
    }
}

void Room::surrender(const std::string& user) {
    keepAllPicks();
    act(user, {{"type", "surrender"},
               {"ordinal", match_.ordinal(user)},
               {"turnCount", board().turnCount}});
}

bool Room::isInOrder(Side& player, const json::object& message) {
    const std::int32_t ordinal = whole(message, "ordinal");
    const std::int32_t expected = match_.ordinal(player.id);
    if (ordinal <= expected) return ordinal == expected;
    if (player.early.size() < MOST_EARLY) player.early[ordinal] = message;
    askForMissing(player);
    return false;
}

// A client that has nothing to say again loads the whole match anew.
void Room::askForMissing(Side& player) {
    player.isReloaded = false;
    host_.tell(*this, player.id, "getPreviousActions",
               {{"fromOrdinal", match_.ordinal(player.id)}});
}

void Room::seekEnd(const std::string& user) {
    if (std::exchange(side(user).mayLack, false)) askForMissing(side(user));
}

void Room::actNow(const Side& player, const json::object& message) {
    const std::string type = text(message, "type");
    if (type == "endTurn") return endTurn(player, message);
    // Players may give up at any time, also while their screen still shows the turn before.
    const bool isAllowed = type == "surrender" || isTheirTurn(player, message);
    if (!winner().empty() || !isAllowed || !match_.act(player.id, message)) {
        return refuse(player, message);
    }
    relay(player);
    afterwards();
}

bool Room::isTheirTurn(const Side& player, const json::object& message) {
    return board().turn == player.id && whole(message, "turnCount") == board().turnCount;
}

void Room::refuse(const Side& player, const json::object& message) {
    host_.machine.log.info("match {}: {} can't do {}", id(), player.id,
                           forLog(platform::writeJson(message), 300));
    match_.skip(player.id, message);
    relay(player);
    // Who gives up after the last blow has lost either way; when both give up, one has won.
    const bool isSurrender = text(message, "type") == "surrender";
    if (isSurrender ? winner() == other(player.id).id : isGivenUpTo(player)) return;
    host_.tell(*this, player.id, "actionDesync", {{"matchId", id()}});
}

bool Room::isGivenUpTo(const Side& player) {
    return winner() == player.id && text(match_.last(other(player.id).id), "type") == "surrender";
}

void Room::relay(const Side& from) {
    const Side& to = other(from.id);
    if (!to.owesBegin && !to.isComputer) tellAction(to.id, match_.last(from.id));
}

// ---- Turns ----

void Room::endTurn(const Side& player, const json::object& message) {
    if (!isTheirTurn(player, message) || !winner().empty() || text(message, "hash") != hash()) {
        host_.machine.log.warn("match {}: the board of {} differs in turn {}", id(), player.id,
                               board().turnCount);
        return host_.tell(
            *this, player.id, "v2TurnRejected",
            {{"matchId", id()},
             {"turnCount", message.contains("turnCount") ? message.at("turnCount") : 0},
             {"turnExpiresIn", secondsLeft()},
             {"mustSync", !isGivenUpTo(player)}});
    }
    passTurn(player, {{"fromTimer", quill::toFlag(platform::member(message, "fromTimer"))},
                      {"hash", platform::member(message, "hash")}});
}

void Room::passTurn(const Side& player, json::object action) {
    const int actions = match_.actionsInTurn() + 1;
    match_.endTurn(player.id, std::move(action));
    startClock();
    if (player.isComputer) {
        // The other player's turn begins only when they have seen it all.
        turnEndsAt_ += SECONDS_TO_SHOW * actions;
    } else {
        tellAction(player.id, match_.last(player.id), "v2TurnAccepted");
    }
    relay(player);
    afterwards();
}

void Room::endSilentTurn(const std::string& user, std::int32_t expectedOrdinal) {
    const Side& silent = other(user);
    // It may have ended long ago.
    const bool isOver = expectedOrdinal < match_.ordinal(silent.id);
    if (isOver) return resend(user, silent.id, expectedOrdinal);
    if (!match_.hasBegun() || !winner().empty() || board().turn == user) return;
    const bool isHeard = now() < silent.heardAt + SILENCE && now() < turnEndsAt_ + LATEST_END;
    if (now() < turnEndsAt_ || silent.isComputer || isHeard) return;
    host_.machine.log.info("match {}: {} has taken too long", id(), silent.id);
    passTurn(silent, {{"fromTimer", true}});
    host_.tell(*this, silent.id, "forceReloadMatch", {{"matchId", id()}});
}

bool Room::hasClock() const { return quill::toFlag(platform::member(match_.record(), "hasClock")); }

void Room::startClock() { turnEndsAt_ = now() + (hasClock() ? SECONDS_A_TURN : WITHOUT_CLOCK); }

std::int32_t Room::secondsLeft() const {
    const double left = turnEndsAt_ - now();
    return std::max(1, static_cast<std::int32_t>(std::ceil(left)));
}

/// What the end of a turn must carry: both clients and the server see the same board.
std::string Room::hash() {
    return platform::toBase64(platform::writeJson(board().getRemoteValidationState()));
}

void Room::afterwards() {
    if (!winner().empty()) {
        if (!std::exchange(isTold_, true)) host_.over(*this);
        return;
    }
    if (side(board().turn).isComputer) letComputerPlay(SECONDS_TO_THINK);
}

// ---- The computer ----

void Room::letComputerPlay(double seconds) {
    const std::string player = board().turn;
    const auto situation = std::make_shared<const Situation>(
        Situation{match_.record(), board().save(), match_.support(), player, seconds});
    const auto job = [this, life = life_.watch(), situation, content = match_.content(),
                      &log = host_.machine.log]() -> std::function<void()> {
        return [this, life, plan = think(*situation, content, log), left = situation->secondsLeft] {
            if (!life.expired()) playComputer(plan, left - plan.seconds);
        };
    };
    if (!host_.workers.run(job)) playComputer({}, 0);
}

/// The board may know more than the computer, and refuse what it has planned. Then it thinks again.
void Room::playComputer(const Plan& plan, double secondsLeft) {
    const Side& player = side(board().turn);
    bool isWhole = plan.isWhole;
    bool hasActed = false;
    for (const json::object& action : plan.actions) {
        if (!winner().empty()) break;
        if (!match_.act(player.id, action)) {
            isWhole = false;
            break;
        }
        hasActed = true;
        relay(player);
    }
    if (!winner().empty()) return afterwards();
    if (!isWhole && hasActed) return letComputerPlay(secondsLeft);
    passTurn(player, {{"fromTimer", false}});
}

std::string Room::encipher(const json::value& value) const {
    return platform::toHex(*platform::encipherCbc(host_.payloadKey, platform::writeJson(value)));
}

}  // namespace server
