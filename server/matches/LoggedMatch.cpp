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

std::string text(const json::object& message, std::string_view name) {
    return quill::toPlainText(platform::member(message, name));
}

/// It takes up its number, but was never done.
bool isRejected(const json::object& action) {
    return wire::read<wire::Deed>(action).rejected.value_or(false);
}

std::string typeOf(const json::object& action) {
    return wire::read<wire::Deed>(action).type.value_or("");
}

/// How the match began.
const json::object& partOf(const MatchStore::Entry& entry, const char* name) {
    const auto* part = platform::member(entry.begin, name).if_object();
    if (!part) throw Damaged(std::string("there is no ") + name);
    return *part;
}

/// The player's entry in a list of the state.
template <class Object>
Object& entryOf(Object& state, const char* list, std::string_view owner) {
    for (auto& entry : state.at(list).get_array()) {
        if (text(entry.get_object(), "owner") == owner) return entry.get_object();
    }
    throw std::logic_error("a match without both players");
}

}  // namespace

LoggedMatch::LoggedMatch(const RoomHost& host, const MatchStore::Entry& entry,
                         std::shared_ptr<const quill::Content> content)
    : host_(host),
      id_(entry.id),
      computer_(text(entry.begin, "computer")),
      record_(partOf(entry, "match")),
      state_(partOf(entry, "matchData")),
      content_(std::move(content)),
      match_(text(record_, "version"), content_) {
    sides_[0].id = text(record_, "player1");
    sides_[1].id = text(record_, "player2");
    try {
        state_.at("startingPicks").as_object();
        for (const json::object& event : entry.events) repeat(event);
    } catch (const std::exception& error) {
        throw Damaged(error.what());
    }
}

std::string LoggedMatch::winner() { return hasBegun_ ? match_.victor() : std::string(); }

void LoggedMatch::keep(const json::object& event, const std::function<void()>& alongside) {
    isWhole_ = false;
    host_.store.append(id_, events_++, event, alongside);
    isWhole_ = true;
}

void LoggedMatch::repeat(const json::object& event) {
    ++events_;
    const std::string kind = text(event, "kind");
    if (kind == "picks") takePicks(event);
    if (kind == "begin") {
        loadBoard();
        takeBegin(event);
    }
    if (kind == "action") repeatAction(event.at("action").as_object());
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
    if (user != text(record_, "turn")) addBalanceCard(*content_->tables(), hand);
    for (const std::string& card : back) {
        deck.insert(deck.begin() + host_.random.below(deck.size() + 1), card);
    }
    const json::object event = {{"kind", "picks"},
                                {"user", user},
                                {"hand", std::move(hand)},
                                {"deck", quill::writeList(deck)}};
    keep(event);
    takePicks(event);
}

void LoggedMatch::takePicks(const json::object& event) {
    const std::string user = text(event, "user");
    json::object& hand = entryOf(state_, "spellHand", user);
    hand["cardHandWithData"] = event.at("hand");
    hand["idCounter"] = event.at("hand").get_array().size();
    entryOf(state_, "spellList", user)["spells"] = event.at("deck");
    platform::eraseKey(state_["startingPicks"].get_object(), user);
}

const json::object& LoggedMatch::firstHand(const std::string& user) const {
    return entryOf(state_, "spellHand", user);
}

const json::object& LoggedMatch::firstDeck(const std::string& user) const {
    return entryOf(state_, "spellList", user);
}

void LoggedMatch::begin() {
    loadBoard();
    json::object event = {{"kind", "begin"}};
    dealLists(board(), host_.random).writeTo(event);
    keep(event);
    takeBegin(event);
}

void LoggedMatch::loadBoard() {
    record_["gameState"] = quill::MatchState::MAIN;
    match_.load(record_, state_);
}

void LoggedMatch::takeBegin(const json::object& event) {
    firstLists_ = event;
    match_.begin(event);
    hasBegun_ = true;
}

json::object LoggedMatch::beginning() const {
    json::object state = state_;
    for (const char* list : {"randomEnemyList", "randomCardList"}) {
        if (hasBegun_) state[list] = firstLists_.at(list);
    }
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

json::object LoggedMatch::support() { return match_.get<quill::LoadSupportContext>().save(); }

const json::object& LoggedMatch::last(const std::string& user) const {
    static const json::object none;
    const std::size_t last = side(user).last;
    return last == 0 ? none : actions_[last - 1];
}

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
    const Witness witness(match_);
    const quill::Action action = play(user, message);
    if (action) keepLast(user, witness, action);
    return action != nullptr;
}

void LoggedMatch::keepLast(const std::string& user, const Witness& witness,
                           const quill::Action& action) {
    keep({{"kind", "action"}, {"action", last(user)}}, [&] {
        if (isComputer(user)) return;
        for (const Deed& deed : witness.deedsOf(user, action.get())) {
            host_.news.done(user, record_, deed);
        }
    });
}

void LoggedMatch::refuse(const std::string& user) {
    json::object action = refusal(user);
    keep({{"kind", "action"}, {"action", action}});
    note(std::move(action));
}

void LoggedMatch::endTurn(const std::string& user, bool isFromTimer) {
    wire::Deed end = stamp(user);
    end.type = END_TURN;
    end.fromTimer = isFromTimer;
    json::object action = wire::write(std::move(end));
    dealLists(board(), host_.random).writeTo(action);
    const Witness witness(match_);
    takeEnd(user, std::move(action));
    keepLast(user, witness, nullptr);
}

void LoggedMatch::repeatAction(const json::object& action) {
    const std::string user = wire::read<wire::Deed>(action).userId;
    if (typeOf(action) == END_TURN) return takeEnd(user, action);
    if (!isRejected(action) && play(user, action)) return;
    note(refusal(user));
}

/// What a card has decided is in the record only afterwards.
quill::Action LoggedMatch::play(const std::string& user, const json::object& message) {
    const quill::Action record = quill::ActionTypeMap::get(typeOf(message));
    if (!record) return nullptr;
    wire::Deed deed = stamp(user);
    if (typeOf(message) == SURRENDER) deed.fromTimer = wire::read<wire::Deed>(message).fromTimer;
    json::object action = wire::write(std::move(deed));
    record->load(message);
    record->owner = user;
    if (!match_.play(record)) return nullptr;
    for (const auto& [key, value] : quill::ObjectifyActions::objectify(*record)) {
        action[key] = value;
    }
    if (action.contains("serverTargetString")) {
        action["target"] = json::value(action["serverTargetString"]);
    }
    note(std::move(action));
    return record;
}

void LoggedMatch::takeEnd(const std::string& user, json::object action) {
    match_.endTurn(user, action);
    note(std::move(action));
    actionsInTurn_ = 0;
}

void LoggedMatch::note(json::object action) {
    Side& player = sides_[sides_[0].id == wire::read<wire::Deed>(action).userId ? 0 : 1];
    actions_.push_back(std::move(action));
    player.last = actions_.size();
    ++player.ordinal;
    ++actionsInTurn_;
}

json::object LoggedMatch::replay() const {
    json::object match = record_;
    match["gameState"] = quill::MatchState::MAIN;
    json::object state = state_;
    state["v2BeginGameRequired"] = false;
    json::object turns;
    json::object turn = {{"actions", json::array()},
                         {"randomEnemyList", platform::member(firstLists_, "randomEnemyList")},
                         {"randomCardList", platform::member(firstLists_, "randomCardList")}};
    for (const json::object& action : actions_) {
        if (isRejected(action)) continue;
        turn["actions"].get_array().push_back(action);
        if (typeOf(action) != END_TURN) continue;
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

}  // namespace server
