#pragma once

#include "wire/Record.h"

/// Tournaments: entry, deck, matches and prize. Clients call them drafts.
namespace wire {

/// The one that is on, or the next one.
struct TournamentEvent {
    static constexpr const char* ROUTE = "tournamentEventsUpdate";
    double startsIn = 0;  // seconds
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

// How things stand: the answer to most questions.

using DraftStatus = Bare<"getDraftStatusResult">;

using GetDraftStatus = Bare<"getDraftStatus", DraftStatus>;

using DraftStarted = Bare<"startDraftResult">;

struct StartDraft {
    static constexpr const char* ROUTE = "startDraft";
    using Answer = DraftStarted;
    std::string currency;  // "free", "cardPoints" or "bitPoints"
    std::string mode;
    std::string version;
    std::optional<bool> useSilverExchange;
};
BOOST_DESCRIBE_STRUCT(StartDraft, (), (currency, mode, version, useSilverExchange))

using FactionPicked = Bare<"draftPickFactionResult">;

struct PickFaction {
    static constexpr const char* ROUTE = "draftPickFaction";
    using Answer = FactionPicked;
    std::string team;
};
BOOST_DESCRIBE_STRUCT(PickFaction, (), (team))

using CardPicked = Bare<"draftPickCardResult">;

struct PickCard {
    static constexpr const char* ROUTE = "draftPickCard";
    using Answer = CardPicked;
    std::string card;
};
BOOST_DESCRIBE_STRUCT(PickCard, (), (card))

using DeckPicked = Bare<"tournamentPickDeckResult">;

struct PickDeck {
    static constexpr const char* ROUTE = "tournamentPickDeck";
    using Answer = DeckPicked;
    std::string deckId;
};
BOOST_DESCRIBE_STRUCT(PickDeck, (), (deckId))

// ---- The end ----

/// A match was counted.
using DraftResult = Bare<"draftResults">;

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
