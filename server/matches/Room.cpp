#include "server/matches/Room.h"

#include <algorithm>
#include <utility>

#include "economy/Days.h"
#include "platform/tween/Clock.h"
#include "rules/state/match/MatchData.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/matches/RoomHost.h"

namespace server {

namespace {

constexpr double LONGEST_ABSENCE = 600;  // seconds, after the end of the turn
// What players pay for what the opponent's client takes some time to read.
constexpr double SECONDS_A_SIGN = 0.02;

PlayerLines linesInto(const RoomHost& host, LoggedMatch& match, const TurnClock& clock) {
    return {{PlayerLine(host, match, clock, match.record().player1),
             PlayerLine(host, match, clock, match.record().player2)}};
}

}  // namespace

Room::Room(const RoomHost& host, const MatchStore::Entry& entry,
           std::shared_ptr<const quill::Content> content)
    : host_(host),
      match_(host, entry, std::move(content)),
      clock_(host.machine.clock, match_.record().hasClock),
      lines_(linesInto(host, match_, clock_)),
      hands_(host, match_, lines_, clock_.isHurried(), [this] { begin(); }),
      turns_(host, match_, clock_, lines_, [this] { tellOver(); }) {
    // The computer waits for whoever has yet to come, or to come back after the server was away.
    if (people().size() == 1) clock_.rest();
    clock_.start();
    // The server may have been killed before the computer had thought, or the end was known.
    if (match_.hasBegun()) {
        turns_.goOn();
    } else {
        hands_.letComputerChoose();
        if (!match_.isPicking() && !match_.hasBegun()) begin();
    }
}

Room::~Room() = default;

std::vector<std::string> Room::people() const {
    std::vector<std::string> people;
    for (const PlayerLine& line : lines_.each) {
        if (!line.isComputer()) people.push_back(line.user());
    }
    return people;
}

bool Room::isPlayer(std::string_view user) const { return lines_.of(user).user() == user; }

void Room::begin() {
    match_.begin();
    clock_.start();
    turns_.goOn();
}

void Room::tellOver() {
    if (!std::exchange(isTold_, true)) host_.over(*this);
}

double Room::now() const { return host_.machine.clock.seconds(); }

bool Room::counts(const std::string& user) {
    const std::int32_t turns = readOnce<Economy>(*match_.content()).turnsToCount;
    return hadTime(user) && (!isGivenUp() || match_.board().turnCount >= turns);
}

// Scripts end their turns by the hundred, and in several matches at once.
double Room::countsFrom(const std::string& user) {
    // The date may be set meanwhile, and the clock begins anew with the server.
    const double age =
        std::max(now() - openedAt_, quill::Days::now(host_.machine.clock) - record().begun);
    return std::max(now() - age, host_.busyUntil(user)) +
           readOnce<Economy>(*match_.content()).secondsToCount;
}

wire::MatchLoaded Room::describe(const std::string& user) {
    PlayerLine& player = lines_.of(user);
    // The computer doesn't mind that somebody was away for a while.
    const bool isAlone = lines_.other(user).isComputer();
    if (isAlone && clock_.overdue() > 0) clock_.start();
    return player.describe();
}

PlayerLine& Room::hear(const std::string& user) {
    clock_.goOn();
    PlayerLine& player = lines_.of(user);
    player.hear();
    return player;
}

void Room::enter(const std::string& user) {
    PlayerLine& player = hear(user);
    player.enter();
    if (match_.isPicking()) return hands_.come(player);
    player.tellTurn();
}

void Room::pick(const std::string& user, const wire::ReplacePicks& message) {
    if (message.force.value_or(false)) return hands_.endWhenLate();
    hands_.pick(hear(user), message.replaceList.value_or(std::vector<std::int32_t>()));
}

void Room::act(const std::string& user, const json::object& message) {
    PlayerLine& player = hear(user);
    if (player.isOutdated(message)) return;
    // Who gives up doesn't choose a hand first.
    if (!match_.hasBegun() && wire::read<wire::DoAction>(message).type == "surrender")
        hands_.keepAll();
    if (!match_.hasBegun() || !player.isNext(message)) return;
    turns_.act(player, message);
    while (const auto next = player.takeWaiting()) turns_.act(player, *next);
}

void Room::surrender(const std::string& user) {
    hands_.keepAll();
    turns_.surrender(lines_.of(user));
}

void Room::endWhenLeft() {
    if (!isLostByAbsence() || clock_.overdue() < LONGEST_ABSENCE) return;
    if (!match_.hasBegun()) return hands_.keepAll();
    turns_.giveUpForAbsent();
}

void Room::resend(const std::string& user, const wire::RequestBacklog& message) {
    lines_.of(user).tellAgain(message.fromUser, message.fromOrdinal);
}

void Room::endSilentTurn(const std::string& user, const wire::ForceSwitchTurn& message) {
    turns_.endSilent(lines_.of(user), message.expectedOrdinal);
}

void Room::showInterface(const std::string& user, const wire::InterfaceEvent& event) {
    host_.charge(user, SECONDS_A_SIGN);
    lines_.other(user).tell(
        wire::ShowInterfaceEvent{.type = event.type,
                                 .displayPosition = event.displayPosition.value_or(0),
                                 .selected = event.selected.value_or("")});
}

void Room::showEmote(const std::string& user, const wire::SendEmote& emote) {
    host_.charge(user, SECONDS_A_SIGN);
    lines_.other(user).tell(
        wire::EnemyEmote{.from = user, .emoteId = emote.emoteId, .instanceId = emote.instanceId});
}

}  // namespace server
