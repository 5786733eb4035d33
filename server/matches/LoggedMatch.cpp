/*
 * Plays a match on a HeadlessMatch and writes each step to the store as a LogEntry: first the
 * picks, then the beginning, then the actions. New steps come in through pick, begin, act, refuse
 * and endTurn; the constructor sends kept ones through repeat into the same inner methods, so a
 * change to these also changes what old logs lead to. state_ stays as it was before the first
 * turn, with the picks filled in, while match_ holds the running board. note keeps the actions,
 * their ordinals and the count for the turn in step.
 */
#include "server/matches/LoggedMatch.h"

#include <algorithm>
#include <stdexcept>

#include "base/JsonLists.h"
#include "rules/play/orders/LoadSupportContext.h"
#include "rules/state/actions/ActionTypeMap.h"
#include "rules/state/actions/ObjectifyActions.h"
#include "rules/state/content/Content.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchState.h"
#include "server/content/Chance.h"
#include "server/matches/NewMatch.h"
#include "server/matches/RoomHost.h"
#include "server/matches/Witness.h"

namespace server {

namespace {

constexpr const char* END_TURN = "endTurn";
constexpr const char* SURRENDER = "surrender";

/// What the log keeps of each thing that has happened.
struct LogEntry {
    // Decides which other fields are set: user, hand and deck for picks, action for an action,
    // none of them for the beginning.
    std::string kind;
    // The cards with which a player begins.
    std::optional<std::string> user = {};
    std::optional<json::array> hand = {};
    std::optional<std::vector<std::string>> deck = {};

    std::optional<json::object> action = {};  // a wire::Deed
};
BOOST_DESCRIBE_STRUCT(LogEntry, (), (kind, user, hand, deck, action))

constexpr const char* PICKS = "picks";
constexpr const char* BEGIN = "begin";  // its TurnChance stands beside the kind
constexpr const char* ACTION = "action";

/// It takes up its number, but was never done.
bool isRejected(const json::object& action) {
    return wire::read<wire::Deed>(action).rejected.value_or(false);
}

std::string typeOf(const json::object& action) {
    return wire::read<wire::Deed>(action).type.value_or("");
}

/// The player's entry in a list of the state.
template <class Object>
Object& entryOf(Object& state, const char* list, std::string_view owner) {
    for (auto& entry : state.at(list).get_array()) {
        if (quill::toPlainText(platform::member(entry, "owner")) == owner)
            return entry.get_object();
    }
    throw std::logic_error("a match without both players");
}

}  // namespace

// match_ is built from record_ and content_, so both must stay declared before it. The host is
// only referred to and has to outlive the match.
LoggedMatch::LoggedMatch(const RoomHost& host, const MatchStore::Entry& entry,
                         std::shared_ptr<const quill::Content> content)
    : host_(host),
      id_(entry.id),
      computer_(entry.begin.computer),
      record_(MatchRecord::read(entry.begin.match)),
      state_(entry.begin.matchData),
      content_(std::move(content)),
      match_(record_.version, content_) {
    sides_[0].id = record_.player1;
    sides_[1].id = record_.player2;
    try {
        // as_object throws when this isn't an object, which makes the entry Damaged here; the
        // later readers use get_object, which doesn't check.
        state_.at("startingPicks").as_object();
        for (const json::object& event : entry.events) repeat(event);
    } catch (const std::exception& error) {
        throw Damaged(error.what());
    }
}

std::string LoggedMatch::winner() { return hasBegun_ ? match_.victor() : std::string(); }

void LoggedMatch::keep(const json::object& event, const std::function<void()>& alongside) {
    // Stays false if append throws, since the board may already have taken the step. The event's
    // number is used up by then as well.
    isWhole_ = false;
    host_.store.append(id_, events_++, event, alongside);
    isWhole_ = true;
}

void LoggedMatch::repeat(const json::object& event) {
    // Counts entries of every kind, so that the next keep writes right behind the last one.
    ++events_;
    const auto entry = wire::read<LogEntry>(event);
    if (entry.kind == PICKS) takePicks(event);
    if (entry.kind == BEGIN) {
        loadBoard();
        takeBegin(event);
    }
    if (entry.kind == ACTION) repeatAction(entry.action.value());
}

bool LoggedMatch::isPicking() const { return !state_.at("startingPicks").get_object().empty(); }

bool LoggedMatch::isPicking(const std::string& user) const {
    return state_.at("startingPicks").get_object().contains(user);
}

const json::value& LoggedMatch::offer(const std::string& user) const {
    return state_.at("startingPicks").get_object().at(user);
}

/// The cards that go back are shuffled in only after others were drawn for them.
void LoggedMatch::pick(const std::string& user, const std::vector<std::int32_t>& replace) {
    auto deck = quill::readTexts(firstDeck(user).at("spells"));
    // The player's client has been told of the deck, and may have told the player.
    shuffle(deck, host_.random);
    const auto offer = quill::readTexts(this->offer(user));
    json::array hand;
    std::vector<std::string> back;
    for (std::size_t place = 0; place < offer.size(); ++place) {
        // A list that is too short keeps the remaining cards, and so does an empty deck. Offer A,
        // B, C with replace 0, 1 and X on top of the deck: B makes way for X, and the hand reads
        // C, X, A with the ids 3, 2, 1.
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
    if (user != record_.turn) addBalanceCard(*content_->tables(), hand);
    for (const std::string& card : back) {
        // The bound is one more than the size, so that a card can also land at the very end: 5
        // cards leave 6 places.
        deck.insert(deck.begin() + host_.random.below(deck.size() + 1), card);
    }
    const json::object event = wire::write(
        LogEntry{.kind = PICKS, .user = user, .hand = std::move(hand), .deck = std::move(deck)});
    // Kept before it is taken: if the store throws, state_ still has the player picking.
    keep(event);
    takePicks(event);
}

void LoggedMatch::takePicks(const json::object& event) {
    const auto picks = wire::read<LogEntry>(event);
    const std::string& user = picks.user.value();
    json::object& hand = entryOf(state_, "spellHand", user);
    hand["cardHandWithData"] = picks.hand.value();
    hand["idCounter"] = picks.hand->size();
    entryOf(state_, "spellList", user)["spells"] = quill::writeList(picks.deck.value());
    // isPicking looks only at these keys, so this ends the player's choice, and the last one to go
    // ends the picking as a whole.
    platform::eraseKey(state_["startingPicks"].get_object(), user);
}

const json::object& LoggedMatch::firstHand(const std::string& user) const {
    return entryOf(state_, "spellHand", user);
}

const json::object& LoggedMatch::firstDeck(const std::string& user) const {
    return entryOf(state_, "spellList", user);
}

// The board has to be loaded before dealLists can read it. What is dealt goes into the event, so
// that repeat begins with the same chance instead of dealing anew.
void LoggedMatch::begin() {
    loadBoard();
    json::object event = wire::write(LogEntry{BEGIN});
    wire::write(dealLists(board(), host_.random), event);
    keep(event);
    takeBegin(event);
}

void LoggedMatch::loadBoard() {
    // Set before save, so that the board is loaded with this state.
    record_.gameState = quill::MatchState::MAIN;
    match_.load(record_.save(), state_);
}

void LoggedMatch::takeBegin(const json::object& event) {
    // Keeps the whole event, kind included; beginning and replay read out of it only the fields
    // that they know.
    firstChance_ = event;
    match_.begin(event);
    hasBegun_ = true;
}

json::object LoggedMatch::beginning() const {
    // Works on a copy, since replay and loadBoard need state_ without the chance of a turn in it.
    json::object state = state_;
    auto chance = wire::read<wire::TurnChance>(firstChance_);
    chance.randomTargets.clear();  // there was no turn before it
    if (hasBegun_) wire::write(std::move(chance), state);
    return state;
}

bool LoggedMatch::isGivenUp() const {
    return std::ranges::any_of(
        actions_, [](const json::object& action) { return typeOf(action) == SURRENDER; });
}

bool LoggedMatch::isDeserted() const {
    return std::ranges::any_of(actions_, [](const json::object& action) {
        const auto deed = wire::read<wire::Deed>(action);
        return deed.type == SURRENDER && deed.fromTimer.value_or(false);
    });
}

bool LoggedMatch::isPlayedBy(const std::string& user) const {
    int ends = 0, deeds = 0;
    for (const json::object& action : actions_) {
        if (wire::read<wire::Deed>(action).userId != user || isRejected(action)) continue;
        ++(typeOf(action) == END_TURN ? ends : deeds);
    }
    // Halved with the rest dropped: after 5 ended turns it takes 3 deeds, after 1 or none a single
    // one. Whatever isn't the end of a turn counts as a deed, a surrender too; refused actions
    // don't.
    return deeds > ends / 2;
}

json::object LoggedMatch::support() { return match_.get<quill::LoadSupportContext>().save(); }

const json::object& LoggedMatch::last(const std::string& user) const {
    static const json::object none;
    const std::size_t last = side(user).last;
    // last is one more than the index, so 0 is free to mean none. The reference into actions_
    // holds only until the next note, which may move the list.
    return last == 0 ? none : actions_[last - 1];
}

// Reads the ordinal and the turn as they are now, so it must be called before the action is played
// or noted, or both numbers could be those of the next one.
wire::Deed LoggedMatch::stamp(const std::string& user) {
    return {
        .userId = user, .owner = user, .ordinal = ordinal(user), .turnCount = board().turnCount};
}

json::object LoggedMatch::refusal(const std::string& user) {
    wire::Deed deed = stamp(user);
    deed.rejected = true;
    return wire::write(std::move(deed));
}

bool LoggedMatch::act(const std::string& user, const json::object& message) {
    // Has to be made before the move and is asked after it, in keepLast.
    const Witness witness(match_);
    const quill::Action action = play(user, message);
    if (action) keepLast(user, witness, action);
    return action != nullptr;
}

void LoggedMatch::keepLast(const std::string& user, const Witness& witness,
                           const quill::Action& action) {
    // last is what play or takeEnd has just noted, so this has to come after them. The function
    // runs in the store's transaction: what the listeners write to the same database is kept or
    // lost together with the action. A repeated action doesn't come through here, so nobody hears
    // of it twice.
    keep(wire::write(LogEntry{.kind = ACTION, .action = last(user)}), [&] {
        if (isComputer(user)) return;
        for (const Deed& deed : witness.deedsOf(user, action.get())) {
            host_.news.done(user, record_, deed);
        }
    });
}

void LoggedMatch::refuse(const std::string& user) {
    // Made once and used for both, as note counts the ordinal up: a second call after it would
    // carry another number.
    json::object action = refusal(user);
    keep(wire::write(LogEntry{.kind = ACTION, .action = action}));
    note(std::move(action));
}

void LoggedMatch::endTurn(const std::string& user, bool isFromTimer) {
    wire::Deed end = stamp(user);
    end.type = END_TURN;
    end.fromTimer = isFromTimer;
    json::object action = wire::write(std::move(end));
    // The end of a turn carries the chance for the next one, so the log alone is enough for
    // repeatAction to go on in the same way.
    wire::write(dealLists(board(), host_.random), action);
    const Witness witness(match_);
    takeEnd(user, std::move(action));
    keepLast(user, witness, nullptr);
}

void LoggedMatch::repeatAction(const json::object& action) {
    const std::string user = wire::read<wire::Deed>(action).userId;
    if (typeOf(action) == END_TURN) return takeEnd(user, action);
    // An action that was rejected, or that the rules don't take this time, is noted as a refusal,
    // so the ordinals go on as they would have.
    if (!isRejected(action) && play(user, action)) return;
    note(refusal(user));
}

/// What a card has decided is in the record only afterwards.
quill::Action LoggedMatch::play(const std::string& user, const json::object& message) {
    const quill::Action record = quill::ActionTypeMap::get(typeOf(message));
    if (!record) return nullptr;
    wire::Deed deed = stamp(user);
    // The stamp lacks this, and isDeserted depends on it.
    if (typeOf(message) == SURRENDER) deed.fromTimer = wire::read<wire::Deed>(message).fromTimer;
    json::object action = wire::write(std::move(deed));
    record->load(message);
    // Comes after load, so that whatever owner the message names is replaced by the user who sent
    // it.
    record->owner = user;
    if (!match_.play(record)) return nullptr;
    // Only fields that the record knows get into the action; anything else in the message is
    // dropped here. Where a name is also in the stamp, the record's value wins.
    for (const auto& [key, value] : quill::ObjectifyActions::objectify(*record)) {
        action[key] = value;
    }
    if (action.contains("serverTargetString")) {
        // The copy is made before "target" is looked up, which may add a key and thereby move the
        // value that is being read.
        action["target"] = json::value(action["serverTargetString"]);
    }
    note(std::move(action));
    return record;
}

void LoggedMatch::takeEnd(const std::string& user, json::object action) {
    match_.endTurn(user, action);
    note(std::move(action));
    // Comes after note, which has counted the end itself; the other way round, the new turn would
    // start with 1.
    actionsInTurn_ = 0;
}

void LoggedMatch::note(json::object action) {
    Side& player = sides_[sides_[0].id == wire::read<wire::Deed>(action).userId ? 0 : 1];
    actions_.push_back(std::move(action));
    // The size after adding is one more than the index, as last expects.
    player.last = actions_.size();
    ++player.ordinal;
    ++actionsInTurn_;
}

wire::RecordedMatch LoggedMatch::replay() const {
    wire::RecordedMatch recorded{.beginState = {record_.save(), state_, id_}};
    recorded.beginState.matchData["v2BeginGameRequired"] = false;
    auto turn = wire::read<wire::ReplayTurn>(firstChance_);
    const auto endTurn = [&] {
        // The keys count up from "0". turn is moved out, so it needs a new value before another
        // action is added to it.
        recorded.turns[std::to_string(recorded.turns.size())] = wire::write(std::move(turn));
    };
    for (const json::object& action : actions_) {
        if (isRejected(action)) continue;
        turn.actions.push_back(action);
        if (typeOf(action) != END_TURN) continue;
        endTurn();
        // The end of a turn belongs to the turn that it closes, and its chance to the one that
        // follows. Two ends thus give three turns, the last with whatever came after the second
        // end, even if that is nothing.
        turn = wire::read<wire::ReplayTurn>(action);
    }
    endTurn();
    return recorded;
}

}  // namespace server
