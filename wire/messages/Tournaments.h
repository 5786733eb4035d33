#pragma once

#include "wire/Record.h"

/// Tournaments: entry, deck, matches and prize. Clients call them drafts.
namespace wire {

/// The one that is on, or the next one.
struct TournamentEvent {
    static constexpr const char* ROUTE = "tournamentEventsUpdate";
    std::optional<double> startsIn;  // seconds
    double endsIn = 0;
    TextOrNull castleReward;
    TextOrNull cardReward;
    TextOrNull packReward;
    std::int32_t gamesNeededForReward = 0;
    std::string gameCounterType;
    std::string tournamentMode;
};
BOOST_DESCRIBE_STRUCT(TournamentEvent, (),
                      (startsIn, endsIn, castleReward, cardReward, packReward, gamesNeededForReward,
                       gameCounterType, tournamentMode))

struct TournamentWins {
    static constexpr const char* ROUTE = "draftEventWinsUpdate";
    std::int64_t wins = 0;
};
BOOST_DESCRIBE_STRUCT(TournamentWins, (), (wins))

/// A player's matches in one tournament.
struct TournamentRun {
    std::int32_t id = 0;
    std::string mode;  // how its matches are played
    std::string tournamentMode;
    std::vector<std::string> teams;
    std::vector<bool> gameResults;  // true for a won match, in their order
    std::vector<std::string> activeMatches;
    std::int32_t maxLosses = 0;  // that end the run, as
    std::int32_t maxWins = 0;    // these do
    std::vector<std::string> deckList;
};
BOOST_DESCRIBE_STRUCT(TournamentRun, (),
                      (id, mode, tournamentMode, teams, gameResults, activeMatches, maxLosses,
                       maxWins, deckList))

struct CardOffer {
    std::int32_t multi = 1;  // how many copies one takes
    std::vector<std::string> cards;
};
BOOST_DESCRIBE_STRUCT(CardOffer, (), (multi, cards))

/// How things stand: the answer to most questions. With an error it says nothing else.
struct DraftStatus {
    static constexpr const char* ROUTE = "getDraftStatusResult";
    std::optional<std::vector<TournamentRun>> groups;
    std::int32_t ticketCount = 0;  // free entries, and
    bool freeEntry = false;        // another one
    std::int32_t maxWins_live = 0;
    std::optional<std::int32_t> gamesWonThisEvent;
    std::optional<std::vector<std::string>> draft_teams;
    std::optional<std::vector<std::string>> draft_deckList;
    // One of these three is to be chosen next, unless the run can be played.
    std::optional<std::vector<std::string>> draft_factionPick;
    std::optional<CardOffer> draft_cardPick;
    std::optional<bool> waitingForConstructedDeck;
    std::optional<std::vector<std::string>> cards;  // all that belong to the tournament
    TextIfAny version;                              // of the content
    TextIfAny error;
};
BOOST_DESCRIBE_STRUCT(DraftStatus, (),
                      (groups, ticketCount, freeEntry, maxWins_live, gamesWonThisEvent, draft_teams,
                       draft_deckList, draft_factionPick, draft_cardPick, waitingForConstructedDeck,
                       cards, version, error))

using GetDraftStatus = Bare<"getDraftStatus", DraftStatus>;

struct StartDraft {
    static constexpr const char* ROUTE = "startDraft";
    static constexpr const char* ANSWER_ROUTE = "startDraftResult";
    using Answer = DraftStatus;
    std::string currency;  // "free", "cardPoints" or "bitPoints"
    std::string mode;
    std::string version;
    std::optional<bool> useSilverExchange;
};
BOOST_DESCRIBE_STRUCT(StartDraft, (), (currency, mode, version, useSilverExchange))

struct PickFaction {
    static constexpr const char* ROUTE = "draftPickFaction";
    static constexpr const char* ANSWER_ROUTE = "draftPickFactionResult";
    using Answer = DraftStatus;
    std::string team;
};
BOOST_DESCRIBE_STRUCT(PickFaction, (), (team))

struct PickCard {
    static constexpr const char* ROUTE = "draftPickCard";
    static constexpr const char* ANSWER_ROUTE = "draftPickCardResult";
    using Answer = DraftStatus;
    std::string card;
};
BOOST_DESCRIBE_STRUCT(PickCard, (), (card))

struct PickDeck {
    static constexpr const char* ROUTE = "tournamentPickDeck";
    static constexpr const char* ANSWER_ROUTE = "tournamentPickDeckResult";
    using Answer = DraftStatus;
    std::string deckId;
};
BOOST_DESCRIBE_STRUCT(PickDeck, (), (deckId))

// ---- The end ----

/// A match was counted, unless nobody had time to play.
struct DraftResult {
    static constexpr const char* ROUTE = "draftResults";
    std::int32_t groupId = 0;
    std::optional<std::vector<bool>> gameResults;
    bool isUncounted = false;
    // So many end the run.
    std::optional<std::int32_t> maxLosses;
    std::optional<std::int32_t> maxWins;
};
BOOST_DESCRIBE_STRUCT(DraftResult, (), (groupId, gameResults, isUncounted, maxLosses, maxWins))

struct DraftCompleted {
    static constexpr const char* ROUTE = "completeDraftResult";
    std::string status;  // "success" or "error"
    std::optional<bool> alreadyDone;
    std::optional<std::string> paidBack;  // "paid" or "free": nobody has played
};
BOOST_DESCRIBE_STRUCT(DraftCompleted, (), (status, alreadyDone, paidBack))

struct CompleteDraft {
    static constexpr const char* ROUTE = "completeDraft";
    using Answer = DraftCompleted;
    std::int32_t groupId = 0;
};
BOOST_DESCRIBE_STRUCT(CompleteDraft, (), (groupId))

struct ForfeitDraft {
    static constexpr const char* ROUTE = "forfeitDraft";
    using Answer = DraftCompleted;
    std::string groupId;
};
BOOST_DESCRIBE_STRUCT(ForfeitDraft, (), (groupId))

}  // namespace wire
