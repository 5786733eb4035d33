#include "server/matches/Room.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <cmath>

#include "core/cms/Content.h"
#include "core/game/gameplay/actions/ActionTypeMap.h"
#include "core/game/gameplay/actions/ObjectifyActions.h"
#include "core/game/match/JsonLists.h"
#include "core/game/match/LoadSupportContext.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchDataDtoBuilder.h"
#include "core/game/match/MatchState.h"
#include "platform/data/Cipher.h"
#include "platform/data/Encoding.h"
#include "server/LogText.h"
#include "server/Workers.h"
#include "server/matches/Chance.h"
#include "server/matches/ComputerPlayer.h"
#include "server/matches/NewMatch.h"

namespace server {

namespace {

namespace MatchState = client::MatchState;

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
    return client::toPlainText(platform::member(message, name));
}
std::int32_t whole(const json::object& message, std::string_view name) {
    return client::toWhole(platform::member(message, name));
}

/// It takes up its number, but was never done.
bool isRejected(const json::object& action) {
    return client::toFlag(platform::member(action, "rejected"));
}

/// An error costs the computer the rest of its turn, and other matches nothing.
Plan think(const Situation& situation, const std::shared_ptr<const client::Content>& content,
           spdlog::logger& log) {
    try {
        return planTurn(situation, content);
    } catch (const std::exception& error) {
        log.error("the computer can't think: {}", error.what());
        return {};
    }
}

json::object& entryOf(json::object& state, const char* list, std::string_view owner) {
    for (json::value& entry : state[list].get_array()) {
        if (text(entry.get_object(), "owner") == owner) return entry.get_object();
    }
    throw std::logic_error("a match without both players");
}

}  // namespace

Room::Room(Host& host, const MatchStore::Entry& entry,
           std::shared_ptr<const client::Content> content)
    : host_(host),
      id_(entry.id),
      record_(entry.begin.at("match").get_object()),
      state_(entry.begin.at("matchData").get_object()),
      content_(std::move(content)),
      match_(text(record_, "version"), content_) {
    const std::string computer = text(entry.begin, "computer");
    for (std::size_t i = 0; i < 2; ++i) {
        sides_[i].id = text(record_, i == 0 ? "player1" : "player2");
        sides_[i].isComputer = sides_[i].id == computer;
    }
    for (const json::object& event : entry.events) repeat(event);
    startClock();
    if (hasBegun_) {
        // The server may have been killed before the computer had thought, or the end was known.
        afterwards();
    } else if (!isPicking()) {
        beginGame();
    }
}

Room::~Room() = default;

bool Room::isPlayer(std::string_view user) const {
    return sides_[0].id == user || sides_[1].id == user;
}

std::string Room::winner() { return hasBegun_ ? match_.victor() : std::string(); }

// Everything is kept before anybody hears of it: the server may be killed at any moment.
void Room::keep(const json::object& event) {
    isWhole_ = false;
    host_.store.append(id_, events_++, event);
    isWhole_ = true;
}

bool Room::repeat(const json::object& event) {
    ++events_;
    const std::string kind = text(event, "kind");
    if (kind == "picks") takePicks(event);
    if (kind == "begin") begin(event);
    return kind == "action" ? take(event.at("action").get_object()) : true;
}

// ---- Starting hands ----

bool Room::isPicking() const { return !state_.at("startingPicks").get_object().empty(); }

bool Room::isPicking(const std::string& user) const {
    return state_.at("startingPicks").get_object().contains(user);
}

void Room::pick(const std::string& user, const std::vector<std::int32_t>& replace) {
    side(user).heardAt = host_.machine.clock.seconds();
    // The client asks again until it has heard the answer.
    if (!isPicking(user)) return tellPicks(user, user);
    json::object event = exchange(user, replace);
    keep(event);
    takePicks(event);
    if (!side(user).isComputer) tellPicks(user, user);
    const Side& opponent = other(user);
    if (!opponent.isComputer && !isPicking(opponent.id)) tellPicks(opponent.id, user);
    if (!isPicking()) beginGame();
}

/// Whoever hasn't come by then doesn't keep the other one waiting for ever.
void Room::startPicks() {
    if (picksEndAt_ > 0 || !isPicking() || !hasClock()) return;
    picksEndAt_ = host_.machine.clock.seconds() + SECONDS_TO_PICK;
    for (const Side& each : sides_) {
        if (!each.isComputer) tellPicksClock(each);
    }
}

void Room::tellPicksClock(const Side& player) {
    const double left = picksEndAt_ - host_.machine.clock.seconds();
    host_.tell(*this, player.id, "startPicksBeginTimer",
               {{"matchId", id_}, {"turnExpiresIn", std::ceil(left)}});
}

void Room::endPicks() {
    if (picksEndAt_ > 0 && host_.machine.clock.seconds() >= picksEndAt_) keepAllPicks();
}

void Room::keepAllPicks() {
    for (const Side& each : sides_) {
        if (isPicking(each.id)) pick(each.id, {});
    }
}

/// The cards that go back are shuffled in only after others were drawn for them.
json::object Room::exchange(const std::string& user, const std::vector<std::int32_t>& replace) {
    auto deck = client::readTexts(entryOf(state_, "spellList", user).at("spells"));
    const auto offer = client::readTexts(state_.at("startingPicks").get_object().at(user));
    json::array hand;
    std::vector<std::string> back;
    for (std::size_t place = 0; place < offer.size(); ++place) {
        const bool isReplaced = place < replace.size() && replace[place] == 1 && !deck.empty();
        std::string card = offer[place];
        if (isReplaced) {
            back.push_back(card);
            card = deck.front();
            deck.erase(deck.begin());
        }
        // The newest card stands first.
        hand.insert(hand.begin(), json::object{{"id", place + 1},
                                               {"name", card},
                                               {"mods", json::object()},
                                               {"isReplaced", isReplaced}});
    }
    if (user == sides_[1].id) addBalanceCard(*content_->tables(), hand);
    for (const std::string& card : back) {
        deck.insert(deck.begin() + host_.random.below(deck.size() + 1), card);
    }
    return {{"kind", "picks"},
            {"user", user},
            {"hand", std::move(hand)},
            {"deck", client::writeList(deck)}};
}

void Room::takePicks(const json::object& event) {
    const std::string user = text(event, "user");
    json::object& hand = entryOf(state_, "spellHand", user);
    hand["cardHandWithData"] = event.at("hand");
    hand["idCounter"] = event.at("hand").get_array().size();
    entryOf(state_, "spellList", user)["spells"] = event.at("deck");
    platform::eraseKey(state_["startingPicks"].get_object(), user);
}

json::object Room::picksOf(const std::string& user, bool isOwn) const {
    json::object state = state_;
    const json::object& hand = entryOf(state, "spellHand", user);
    const json::object& deck = entryOf(state, "spellList", user);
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
    message["matchId"] = id_;
    message["gameState"] = isPicking() ? MatchState::MULLIGAN : MatchState::STARTING;
    const std::string& opponent = other(user).id;
    if (isOwn && !isPicking(opponent)) message["opponentReady"] = picksOf(opponent, false);
    host_.tell(*this, user, "startPicksComplete", std::move(message));
}

// ---- The first turn ----

void Room::beginGame() {
    match_.load(record_, state_);
    json::object event = {{"kind", "begin"}};
    dealLists(board(), host_.random).writeTo(event);
    keep(event);
    begin(event);
    startClock();
    afterwards();
}

void Room::begin(const json::object& event) {
    record_["gameState"] = MatchState::MAIN;
    match_.load(record_, state_);
    firstLists_ = event;
    match_.begin(event);
    hasBegun_ = true;
}

void Room::tellBegin(Side& player) {
    player.owesBegin = false;
    host_.tell(*this, player.id, "gameBegin",
               {{"matchId", id_},
                {"turnExpiresIn", secondsLeft()},
                {"randomEnemyList", firstLists_.at("randomEnemyList")},
                {"randomCardList", firstLists_.at("randomCardList")}});
}

// ---- Clients that come and go ----

json::object Room::recordFor(const std::string& user) const {
    json::object record = record_;
    record["gameState"] = isPicking() ? MatchState::MULLIGAN : MatchState::MAIN;
    const json::value& names = platform::member(record_, "names");
    record["oppName"] = platform::member(names, other(user).id);
    return record;
}

json::object Room::describe(const std::string& user) {
    Side& player = side(user);
    // What the client did on the board that it gives up now must not happen on the new one.
    player.early.clear();
    player.mayLack = false;
    json::object match = recordFor(user);
    // Where nobody chooses a hand, the first turn has begun before the player came. They see it
    // from its beginning.
    const bool hasActions = sides_[0].ordinal + sides_[1].ordinal > 0;
    const bool isNew = !hasBegun_ || (!hasActions && !player.hasEntered);
    json::object state = isNew ? state_ : board().save();
    if (isNew && hasBegun_) {
        for (const char* list : {"randomEnemyList", "randomCardList"}) {
            state[list] = firstLists_.at(list);
        }
    }
    player.owesBegin = isNew;
    state["v2BeginGameRequired"] = isNew;
    json::object ordinals;
    for (const Side& each : sides_) ordinals[each.id] = each.ordinal;
    state["actionOrdinals"] = std::move(ordinals);
    client::MatchDataDtoBuilder::compress(state);
    json::object answer = {{"match", std::move(match)}, {"matchData", std::move(state)}};
    if (!isNew) {
        answer["turnExpiresIn"] = secondsLeft();
        answer["supportContext"] = match_.get<client::LoadSupportContext>().save();
        if (!winner().empty()) answer["match"].get_object()["gameState"] = MatchState::FINISHED;
    }
    // The hands and decks of both players are in it.
    return {{"matchId", id_}, {"response", encipher(answer)}};
}

void Room::enter(const std::string& user) {
    Side& player = side(user);
    player.hasEntered = true;
    player.heardAt = host_.machine.clock.seconds();
    if (!isPicking()) {
        if (player.owesBegin) return tellBegin(player);
        return host_.tell(
            *this, user, "syncTimers",
            {{"matchId", id_}, {"turnExpiresIn", secondsLeft()}, {"turnCount", board().turnCount}});
    }
    if (picksEndAt_ > 0) return tellPicksClock(player);
    const bool isComplete = std::ranges::all_of(
        sides_, [](const Side& each) { return each.hasEntered || each.isComputer; });
    if (isComplete) return startPicks();
    host_.machine.tweener.after(SECONDS_TO_COME, life_, [this] { startPicks(); });
}

void Room::comeBack(const std::string& user) {
    side(user).mayLack = true;
    if (!hasBegun_ || board().turnCount == 0) {
        return host_.tell(*this, user, "forceReloadMatch", {{"matchId", id_}});
    }
    // Who lacks others before it asks for them.
    const json::object& last = other(user).last;
    if (!last.empty()) tellAction(user, last);
}

void Room::resend(const std::string& user, std::string_view fromUser, std::int32_t fromOrdinal) {
    if (side(user).owesBegin || fromOrdinal >= side(fromUser).ordinal) return;
    for (const json::object& action : actions()) {
        if (text(action, "userId") != fromUser || whole(action, "ordinal") < fromOrdinal) continue;
        tellAction(user, action);
    }
}

/// Again: the clock of the turn has moved on since.
void Room::tellAction(const std::string& user, json::object action) {
    if (whole(action, "turnCount") + 1 == board().turnCount) {
        action["turnExpiresIn"] = secondsLeft();
    }
    host_.tell(*this, user, "v2Action", {{"matchId", id_}, {"action", std::move(action)}});
}

void Room::showInterface(const std::string& user, json::object message) {
    message["matchId"] = id_;
    host_.tell(*this, other(user).id, "v2ShowInterfaceEvent", std::move(message));
}

void Room::showEmote(const std::string& user, const std::string& emote, const std::string& piece) {
    host_.tell(*this, other(user).id, "enemyEmote",
               {{"matchId", id_},
                {"from", user},
                {"emoteId", emote},
                {"instanceId", client::textOrNull(piece)}});
}

// ---- Actions ----

void Room::act(const std::string& user, const json::object& message) {
    Side& player = side(user);
    player.heardAt = host_.machine.clock.seconds();
    // Who gives up doesn't choose a hand first.
    if (!hasBegun_ && text(message, "type") == "surrender") keepAllPicks();
    if (!hasBegun_ || !isInOrder(player, message)) return;
    actNow(player, message);
    for (auto next = player.early.find(player.ordinal); next != player.early.end();
         next = player.early.find(player.ordinal)) {
        const json::object waiting = std::move(next->second);
        player.early.erase(next);
        actNow(player, waiting);
    }
}

void Room::surrender(const std::string& user) {
    keepAllPicks();
    act(user,
        {{"type", "surrender"}, {"ordinal", side(user).ordinal}, {"turnCount", board().turnCount}});
}

bool Room::isInOrder(Side& player, const json::object& message) {
    const std::int32_t ordinal = whole(message, "ordinal");
    if (ordinal <= player.ordinal) return ordinal == player.ordinal;
    if (player.early.size() < MOST_EARLY) player.early[ordinal] = message;
    askForMissing(player);
    return false;
}

// A client that has nothing to say again loads the whole match anew.
void Room::askForMissing(const Side& player) {
    host_.tell(*this, player.id, "getPreviousActions", {{"fromOrdinal", player.ordinal}});
}

void Room::seekEnd(const std::string& user) {
    if (std::exchange(side(user).mayLack, false)) askForMissing(side(user));
}

void Room::actNow(Side& player, const json::object& message) {
    const std::string type = text(message, "type");
    if (type == "endTurn") return endTurn(player, message);
    json::object action = message;
    sign(action, player);
    // Players may give up at any time, also while their screen still shows the turn before.
    const bool isTheirTurn =
        type == "surrender" ||
        (board().turn == player.id && whole(message, "turnCount") == board().turnCount);
    if (!winner().empty() || !isTheirTurn || !take(action)) {
        return refuse(player, std::move(action));
    }
    keep({{"kind", "action"}, {"action", player.last}});
    relay(player, player.last);
    afterwards();
}

void Room::sign(json::object& action, const Side& player) {
    action["userId"] = player.id;
    action["owner"] = player.id;
    action["ordinal"] = player.ordinal;
    action["turnCount"] = board().turnCount;
}

/// Does it on the board; what a card has decided is in the record afterwards. False when the rules
/// refuse it.
bool Room::take(const json::object& action) {
    Side& player = side(text(action, "userId"));
    json::object taken = action;
    if (text(action, "type") == "endTurn") {
        match_.endTurn(player.id, action);
    } else if (!isRejected(action)) {
        const client::Action record = client::ActionTypeMap::get(text(action, "type"));
        if (!record) return false;
        record->load(action);
        if (!match_.play(record)) return false;
        for (const auto& [key, value] : client::ObjectifyActions::objectify(*record)) {
            taken[key] = value;
        }
        if (taken.contains("serverTargetString")) {
            taken["target"] = json::value(taken["serverTargetString"]);
        }
    }
    ++player.ordinal;
    actionsInTurn_ = text(action, "type") == "endTurn" ? 0 : actionsInTurn_ + 1;
    player.last = std::move(taken);
    return true;
}

std::vector<json::object> Room::actions() const {
    std::vector<json::object> actions;
    // It may be over for so long that the store has forgotten it.
    auto entry = host_.store.find(id_);
    if (!entry) return actions;
    for (json::object& event : entry->events) {
        if (text(event, "kind") == "action") {
            actions.push_back(std::move(event.at("action").get_object()));
        }
    }
    return actions;
}

void Room::refuse(Side& player, json::object action) {
    host_.machine.log.info("match {}: {} can't do {}", id_, player.id,
                           forLog(platform::writeJson(action), 300));
    action["rejected"] = true;
    take(action);
    keep({{"kind", "action"}, {"action", action}});
    relay(player, action);
    // Who gives up after the last blow has lost either way; when both give up, one has won.
    const bool isSurrender = text(action, "type") == "surrender";
    if (isSurrender ? winner() == other(player.id).id : isGivenUpTo(player)) return;
    host_.tell(*this, player.id, "actionDesync", {{"matchId", id_}});
}

bool Room::isGivenUpTo(const Side& player) {
    return winner() == player.id && std::ranges::any_of(actions(), [](const json::object& action) {
               return text(action, "type") == "surrender";
           });
}

void Room::relay(const Side& from, const json::object& action) {
    const Side& to = other(from.id);
    if (!to.owesBegin && !to.isComputer) {
        host_.tell(*this, to.id, "v2Action", {{"matchId", id_}, {"action", action}});
    }
}

// ---- Turns ----

void Room::endTurn(Side& player, const json::object& message) {
    const bool isTheirs =
        board().turn == player.id && whole(message, "turnCount") == board().turnCount;
    if (!isTheirs || !winner().empty() || text(message, "hash") != hash()) {
        host_.machine.log.warn("match {}: the board of {} differs in turn {}", id_, player.id,
                               board().turnCount);
        return host_.tell(
            *this, player.id, "v2TurnRejected",
            {{"matchId", id_},
             {"turnCount", message.contains("turnCount") ? message.at("turnCount") : 0},
             {"turnExpiresIn", secondsLeft()},
             {"mustSync", !isGivenUpTo(player)}});
    }
    passTurn(player, {{"fromTimer", client::toFlag(platform::member(message, "fromTimer"))},
                      {"hash", platform::member(message, "hash")}});
}

void Room::passTurn(Side& player, json::object action) {
    action["type"] = "endTurn";
    sign(action, player);
    dealLists(board(), host_.random).writeTo(action);
    keep({{"kind", "action"}, {"action", action}});
    const int actions = actionsInTurn_ + 1;
    take(action);
    startClock();
    if (player.isComputer) {
        // The other player's turn begins only when they have seen it all.
        turnEndsAt_ += SECONDS_TO_SHOW * actions;
    }
    action["turnExpiresIn"] = secondsLeft();
    if (!player.isComputer) {
        host_.tell(*this, player.id, "v2TurnAccepted", {{"matchId", id_}, {"action", action}});
    }
    relay(player, action);
    afterwards();
}

void Room::endSilentTurn(const std::string& user, std::int32_t expectedOrdinal) {
    Side& silent = other(user);
    // It may have ended long ago.
    if (expectedOrdinal < silent.ordinal) return resend(user, silent.id, expectedOrdinal);
    if (!hasBegun_ || !winner().empty() || board().turn == user) return;
    const double now = host_.machine.clock.seconds();
    const bool isHeard = now < silent.heardAt + SILENCE && now < turnEndsAt_ + LATEST_END;
    if (now < turnEndsAt_ || silent.isComputer || isHeard) return;
    host_.machine.log.info("match {}: {} has taken too long", id_, silent.id);
    passTurn(silent, {{"fromTimer", true}});
    host_.tell(*this, silent.id, "forceReloadMatch", {{"matchId", id_}});
}

bool Room::hasClock() const { return client::toFlag(platform::member(record_, "hasClock")); }

void Room::startClock() {
    turnEndsAt_ = host_.machine.clock.seconds() + (hasClock() ? SECONDS_A_TURN : WITHOUT_CLOCK);
}

std::int32_t Room::secondsLeft() const {
    const double left = turnEndsAt_ - host_.machine.clock.seconds();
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
    const auto situation = std::make_shared<const Situation>(Situation{
        record_, board().save(), match_.get<client::LoadSupportContext>().save(), player, seconds});
    const auto job = [this, life = life_.watch(), situation, content = content_,
                      &log = host_.machine.log]() -> std::function<void()> {
        return [this, life, plan = think(*situation, content, log), left = situation->secondsLeft] {
            if (!life.expired()) playComputer(plan, left - plan.seconds);
        };
    };
    if (!host_.workers.run(job)) playComputer({}, 0);
}

/// The board may know more than the computer, and refuse what it has planned. Then it thinks again.
void Room::playComputer(const Plan& plan, double secondsLeft) {
    Side& player = side(board().turn);
    bool isWhole = plan.isWhole;
    bool hasActed = false;
    for (json::object action : plan.actions) {
        if (!winner().empty()) break;
        sign(action, player);
        if (!take(action)) {
            isWhole = false;
            break;
        }
        hasActed = true;
        keep({{"kind", "action"}, {"action", player.last}});
        relay(player, player.last);
    }
    if (!winner().empty()) return afterwards();
    if (!isWhole && hasActed) return letComputerPlay(secondsLeft);
    passTurn(player, {{"fromTimer", false}});
}

// ---- Replay ----

json::object Room::replay() const {
    json::object match = record_;
    match["gameState"] = MatchState::MAIN;
    json::object state = state_;
    state["v2BeginGameRequired"] = false;
    json::object turns;
    json::object turn = {{"actions", json::array()},
                         {"randomEnemyList", platform::member(firstLists_, "randomEnemyList")},
                         {"randomCardList", platform::member(firstLists_, "randomCardList")}};
    for (const json::object& action : actions()) {
        if (isRejected(action)) continue;
        turn["actions"].get_array().push_back(action);
        if (text(action, "type") != "endTurn") continue;
        turns[std::to_string(turns.size())] = std::move(turn);
        turn = {{"actions", json::array()}};
        for (const char* list : {"randomTargets", "randomEnemyList", "randomCardList"}) {
            turn[list] = platform::member(action, list);
        }
    }
    turns[std::to_string(turns.size())] = std::move(turn);
    return {{"beginState",
             {{"match", std::move(match)}, {"matchData", std::move(state)}, {"_id", id_}}},
            {"turns", std::move(turns)}};
}

std::string Room::encipher(const json::value& value) const {
    return platform::toHex(*platform::encipherCbc(host_.payloadKey, platform::writeJson(value)));
}

}  // namespace server
