/*
 * Takes a player's tournament run from entry through deck building and matches to its prize or
 * payback. Requests and finished rooms load the run from `runs_`, change that copy and save it, so
 * a step that isn't saved is lost. Entering and choosing both go through offer(), which draws the
 * next choice and moves the run to PLAYING once the deck is there. From then on equip() lends the
 * deck to matches, count() writes down their results, and end() closes the run. Answers about the
 * draft come from status(), which reads the stored run again.
 */
#include "server/draft/Drafts.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "server/belongings/Acts.h"
#include "server/content/Economy.h"
#include "server/content/Newest.h"
#include "server/currencies/Currencies.h"
#include "server/decks/Decks.h"
#include "server/draft/TournamentEvents.h"
#include "server/draft/TournamentTable.h"
#include "server/matches/MatchNews.h"
#include "server/matches/Player.h"
#include "server/matches/Rooms.h"
#include "server/prizes/Prizes.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

namespace {

constexpr const char* LIVE = "realtime2";  // how clients call these matches
constexpr const char* OWN_DECK = "own";
constexpr const char* ONE_FACTION = "one";
constexpr std::size_t MANY_FACTIONS = 3;

// Whatever isn't "one" counts as many, so an unknown setting leads to three factions.
std::size_t factionsOf(const quill::TournamentMode& mode) {
    return mode.factionsMode == ONE_FACTION ? 1 : MANY_FACTIONS;
}

std::vector<bool> resultsOf(const Run& run) { return {run.results.begin(), run.results.end()}; }

}  // namespace

// The handlers keep `this`, so this object has to outlive whatever can still call them.
Drafts::Drafts(const Host& host, Acts& acts, MatchNews& news, std::uint64_t seed)
    : host_(host), runs_(host.database), random_(seed) {
    host_.sockets.answer<wire::GetDraftStatus>(
        [this](Peer& peer) { return status(peer.account()); });
    acts.add(this, &Drafts::start);
    acts.add(this, &Drafts::pickTeam);
    acts.add(this, &Drafts::pickCard);
    acts.add(this, &Drafts::pickDeck);
    acts.add(this, &Drafts::redeem);
    acts.add(this, &Drafts::withdraw);
    news.whenOver([this](Room& room) { count(room); });
}

const quill::TournamentMode& Drafts::modeOf(const Run& run) const {
    static const quill::TournamentMode NONE;  // it has gone from the content
    const auto* mode = newest<TournamentTable>(host_.versions).mode(run.mode);
    return mode ? *mode : NONE;
}

// A mode without prizes gives 0 here, and isComplete() then holds for its runs from the start, as
// no run has fewer than 0 wins.
std::int32_t Drafts::mostWins(const Run& run) const {
    return newest<TournamentTable>(host_.versions).mostWins(run.mode);
}

// With an elimination of 3, the results 1, 0, 0, 0 are 4 matches less 1 win, which makes 3 losses
// and ends the run.
bool Drafts::isComplete(const Run& run) const {
    return run.losses() >= modeOf(run).elimination || run.wins() >= mostWins(run);
}

bool Drafts::isOn(const Run& run) const {
    const TournamentEvent* event = host_.events.current();
    return event && event->name == run.event;
}

// The event is looked at before the matches, so the unfinished rooms are only searched for a run
// whose event is no longer held.
bool Drafts::isOver(const Run& run) const {
    return isComplete(run) || (!isOn(run) && matchesOf(run).empty());
}

/// Clients see from its limits whether a run is over.
std::int32_t Drafts::mostLosses(const Run& run) const {
    // A run with 1 loss whose event has ended reports a limit of 1 instead of, say, 3, so that its
    // losses have reached the limit.
    return isOver(run) ? run.losses() : modeOf(run).elimination;
}

// ---- The entry ----

wire::DraftStatus Drafts::start(const Act& act, const wire::StartDraft& wish) {
    // Only a missing run, or one still being built for an event that is no longer held, leads to a
    // new entry. A run in PLAYING stays even when its event has ended, because its prize or
    // payback has to be fetched through end().
    auto old = runs_.current(act.account);
    // They have entered already, perhaps on another device.
    if (!old || (old->phase != Run::PLAYING && !isOn(*old))) {
        const TournamentEvent* event = host_.events.current();
        if (!event) throw Refusal("eventOver");
        const auto level = host_.book.amount(act.account, Goods::LEVEL);
        if (level < newest<Economy>(host_.versions).tournamentModeLevel) throw Refusal("locked");
        // Prices may have changed since.
        if (wish.version != host_.versions.newest()) throw Refusal("outOfDate");
        // This comes before pay(), so that what the old entry gives back can go towards the new
        // one.
        if (old) payBack(*old, act.because("tournamentOver"));
        Run run;
        run.account = act.account;
        run.event = event->name;
        run.mode = event->tournamentMode;
        // The order matters: pay() throws when the entry is refused, so no run is stored for it,
        // and offer() comes before add() so that the run is stored with its first choice.
        pay(act, wish, run);
        offer(run);
        runs_.add(run);
    }
    wire::DraftStatus answer = status(act.account);
    answer.version = host_.versions.newest();
    return answer;
}

// Takes the price and notes in the run what was really taken, because payBack() returns just these
// amounts.
void Drafts::pay(const Act& act, const wire::StartDraft& wish, Run& run) {
    const quill::TournamentMode& mode = modeOf(run);
    const Cause cause = act.because("startDraft");
    const std::string& currency = wish.currency;
    const bool isForNothing = mode.cpPrice <= 0 && mode.bpPrice <= 0;
    // Nothing is noted in the run here, so a later payback returns nothing, and no draft entry is
    // used up although the player asked for "free".
    if (currency == "free" && isForNothing) return;
    if (currency == "free" && !mode.noFreeEntry) {
        host_.book.change(act.account, {Goods::DRAFT_ENTRY, "", -1}, cause);
        run.isFreeEntry = true;
    } else if (currency == "cardPoints" && mode.cpPrice > 0) {
        // Silver may cover part of the price, so the points are measured by the balance. If it
        // falls from 60 to 0, the run notes 60 points, whatever the price was, and the silver
        // separately.
        const auto before = host_.book.amount(act.account, Goods::POINTS);
        run.silver = std::int32_t(host_.currencies.pay(
            act.account, {mode.cpPrice}, wish.useSilverExchange.value_or(false), cause));
        run.points = std::int32_t(before - host_.book.amount(act.account, Goods::POINTS));
    } else if (currency == "bitPoints" && mode.cpPrice <= 0 && mode.bpPrice > 0) {
        // Bit points are accepted only where the mode has no price in card points; otherwise the
        // request ends in the refusal below.
        run.silver =
            std::int32_t(host_.currencies.pay(act.account, {mode.bpPrice, true}, false, cause));
    } else {
        throw Refusal("incorrectPrice");
    }
}

std::string Drafts::payBack(Run& run, const Cause& cause) {
    host_.book.change(run.account, {Goods::POINTS, "", run.points}, cause);
    host_.book.change(run.account, {Goods::SILVER, "", run.silver}, cause);
    // The flag serves as the amount: 1 gives the entry back, 0 changes nothing.
    host_.book.change(run.account, {Goods::DRAFT_ENTRY, "", run.isFreeEntry}, cause);
    // The stored phase keeps the same entry from being paid back twice, as both choose() and end()
    // look at it first.
    run.phase = Run::OVER;
    runs_.save(run);
    return run.points > 0 || run.silver > 0 ? "paid" : "free";
}

// ---- The deck ----

void Drafts::offer(Run& run) {
    const quill::TournamentMode& mode = modeOf(run);
    // Both lists are emptied first, since status() shows factions before cards and a leftover list
    // would hide the next step.
    run.offeredTeams.clear();
    run.offeredCards.clear();
    if (mode.deckType == OWN_DECK) {
        // Without cards the run stays in BUILDING with no offers, which status() reports as
        // waiting for a deck.
        if (!run.cards.empty()) run.phase = Run::PLAYING;
        return;
    }
    const auto& table = newest<DraftTable>(host_.versions);
    // Cards are drawn only when the factions are complete, because the offers depend on them. With
    // three to choose, two chosen ones still lead to another faction offer.
    if (run.teams.size() < factionsOf(mode)) {
        run.offeredTeams = table.offerTeams(run.teams, random_);
        return;
    }
    Offer offer = table.offerCards(run.deck(), random_);
    run.copies = offer.copies;
    run.offeredCards = std::move(offer.cards);
    if (run.offeredCards.empty()) run.phase = Run::PLAYING;
}

// What isn't offered any more was chosen on another device. The answer tells how things stand.

wire::DraftStatus Drafts::pickTeam(const Act& act, const wire::PickFaction& pick) {
    return choose(act, [&](Run& run) {
        if (std::ranges::count(run.offeredTeams, pick.team)) run.teams.push_back(pick.team);
    });
}

wire::DraftStatus Drafts::pickCard(const Act& act, const wire::PickCard& pick) {
    return choose(act, [&](Run& run) {
        if (!std::ranges::count(run.offeredCards, pick.card)) return;
        // An offer with 2 copies adds the name twice, so the list holds one entry for each card in
        // the deck.
        run.cards.insert(run.cards.end(), std::size_t(run.copies), pick.card);
    });
}

// The deck can be brought only once: with its cards in the run, offer() sets PLAYING, and choose()
// then no longer calls this.
wire::DraftStatus Drafts::pickDeck(const Act& act, const wire::PickDeck& pick) {
    return choose(act, [&](Run& run) {
        const auto deck = host_.decks.playable(run.account, pick.deckId);
        if (modeOf(run).deckType != OWN_DECK || !deck) throw Refusal("invalid_deck");
        run.teams = deck->teams;
        run.cards = deck->cards;
        run.castle = deck->castle;
    });
}

// `take` changes the run only if the choice is valid; the number of factions and cards shows
// whether it did.
wire::DraftStatus Drafts::choose(const Act& act, const std::function<void(Run&)>& take) {
    auto run = runs_.current(act.account);
    if (!run) throw Refusal("bad_request");
    if (run->phase != Run::BUILDING) return status(act.account);
    if (!isOn(*run)) {
        // The client gets "event_invalid_paid" or "event_invalid_free", depending on what
        // payBack() returned.
        return {.error = "event_invalid_" + payBack(*run, act.because("tournamentOver"))};
    }
    const auto chosen = run->teams.size() + run->cards.size();
    take(*run);
    // With 3 factions and 10 cards the sum is 13, and a pick of 2 copies makes it 15. If it stays
    // at 13, the old offer remains and nothing new is drawn, so a repeated request can't change
    // the choices.
    if (run->teams.size() + run->cards.size() != chosen) {
        offer(*run);
        runs_.save(*run);
    }
    return status(act.account);
}

// ---- The matches ----

bool Drafts::equip(Player& player) {
    // The player is left untouched unless all conditions hold, so a caller that gets false still
    // has the player as before.
    const auto run = runs_.current(player.id);
    if (!run || run->phase != Run::PLAYING || !isOn(*run) || isComplete(*run)) return false;
    player.teams = run->teams;
    player.cards = run->cards;
    if (!run->castle.empty()) player.castle = run->castle;
    // equipComputer() and count() find the run by its id, so it has to be set before either can
    // work for this match.
    player.run = run->id;
    player.wins = run->wins();
    player.opponents = run->opponents;
    return true;
}

void Drafts::equipComputer(Player& computer, const Player& player) {
    const auto run = runs_.find(player.run);
    if (!run || modeOf(*run).deckType == OWN_DECK) return;  // then it keeps its ready-made one
    // The deck starts out empty, so the computer gets factions and cards of its own, as many
    // factions as the mode asks for, and not a copy of the player's.
    Deck deck;
    newest<DraftTable>(host_.versions).complete(deck, factionsOf(modeOf(*run)), random_);
    computer.teams = std::move(deck.teams);
    computer.cards = std::move(deck.cards);
}

void Drafts::count(Room& room) {
    for (const auto& [account, id] : room.record().runs) {
        auto run = runs_.find(quill::toWhole(id));
        // They may have left the tournament in the middle of the match.
        if (!run || run->phase != Run::PLAYING || isComplete(*run)) continue;
        // Opponents are noted even when the result below doesn't count.
        for (const std::string& other : room.people()) {
            if (other != run->account) run->opponents.push_back(other);
        }
        // A match without a winner is no win for anybody, so it goes down as 0 and adds to the
        // losses.
        const bool isWon = room.winner() == run->account;
        // Or friends would give up one after the other, and nobody would have played.
        const bool counts = !isWon || room.hadTime(run->account);
        if (counts) run->results.push_back(isWon);
        runs_.save(*run);
        tellResult(*run, counts);
        // The win goes to the event that the run was entered for, even if another one is held by
        // now.
        if (isWon && counts) host_.events.countWin(run->account, run->event);
    }
}

// ---- The prize ----

wire::DraftCompleted Drafts::redeem(const Act& act, const wire::CompleteDraft& wish) {
    return end(act, wish.groupId, false);
}
wire::DraftCompleted Drafts::withdraw(const Act& act, const wire::ForfeitDraft& wish) {
    return end(act, quill::toWhole(json::value(wish.groupId)), true);
}

wire::DraftCompleted Drafts::end(const Act& act, std::int32_t id, bool isWithdrawn) {
    auto run = runs_.find(id);
    // Refuses a run that belongs to somebody else, one still being built, and one that could go on
    // unless the player withdraws.
    if (!run || run->account != act.account || run->phase == Run::BUILDING ||
        (run->phase == Run::PLAYING && !isWithdrawn && !isOver(*run))) {
        throw Refusal(wire::DraftCompleted{.status = "error"});
    }
    wire::DraftCompleted answer{.status = "success", .alreadyDone = run->phase == Run::OVER};
    // A repeated request succeeds but brings no second prize.
    if (run->phase == Run::OVER) return answer;
    if (isMissed(*run)) {
        answer.paidBack = payBack(*run, act.because("tournamentOver"));
        return answer;
    }
    // Saved as over before the prize is given, so that the check above stops the next request.
    run->phase = Run::OVER;
    runs_.save(*run);
    const auto& table = newest<TournamentTable>(host_.versions);
    host_.prizes.give(act.account, table.prize(run->mode, run->wins()),
                      {"tournament", std::to_string(run->id)});
    return answer;
}

bool Drafts::isMissed(const Run& run) const {
    // The results are also empty when the only wins came too quickly to count; such a run is paid
    // back too.
    return run.results.empty() && !isOn(run) && matchesOf(run).empty();
}

// ---- What clients are told ----

std::vector<std::string> Drafts::matchesOf(const Run& run) const {
    std::vector<std::string> matches;
    for (const json::value& match : host_.rooms.unfinished(run.account)) {
        const json::value& runs = platform::member(match, "runs");
        // The player may have unfinished matches outside this run, so the id noted for them in the
        // match has to be the same.
        if (quill::toWhole(platform::member(runs, run.account)) == run.id) {
            matches.push_back(quill::toPlainText(platform::member(match, "_id")));
        }
    }
    return matches;
}

wire::TournamentRun Drafts::describe(const Run& run) const {
    return {.id = std::int32_t(run.id),
            .mode = LIVE,
            .tournamentMode = run.mode,
            .teams = run.teams,
            .gameResults = resultsOf(run),
            .activeMatches = matchesOf(run),
            .maxLosses = mostLosses(run),
            .maxWins = mostWins(run),
            .deckList = run.cards};
}

wire::DraftStatus Drafts::status(const std::string& account) {
    const auto run = runs_.current(account);
    const TournamentEvent* event = host_.events.current();
    wire::DraftStatus status{
        .groups = std::vector<wire::TournamentRun>(),
        .ticketCount = std::int32_t(host_.book.amount(account, Goods::DRAFT_ENTRY)),
        .maxWins_live =
            event ? newest<TournamentTable>(host_.versions).mostWins(event->tournamentMode) : 0,
        .gamesWonThisEvent = std::int32_t(host_.events.wins(account)),
        .draft_teams = run ? run->teams : std::vector<std::string>(),
        .draft_deckList = run ? run->cards : std::vector<std::string>()};
    if (!run) return status;
    if (run->phase == Run::PLAYING) {
        status.groups->push_back(describe(*run));
    } else if (!run->offeredTeams.empty()) {
        status.draft_factionPick = run->offeredTeams;
    } else if (!run->offeredCards.empty()) {
        status.draft_cardPick = {run->copies, run->offeredCards};
    } else {
        status.waitingForConstructedDeck = true;
    }
    return status;
}

void Drafts::tellResult(const Run& run, bool counts) {
    const wire::DraftResult result{std::int32_t(run.id), resultsOf(run), !counts, mostLosses(run),
                                   mostWins(run)};
    // The message is built now and copied into the callback, because `run` belongs to the caller
    // and may be gone when it is called.
    host_.database.afterwards([this, account = run.account, result] {
        host_.sockets.tell(account, META_SERVER, result);
    });
}

}  // namespace server
