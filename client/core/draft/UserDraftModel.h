#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "client/core/collection/UserCard.h"
#include "wire/messages/Tournaments.h"

namespace quill {

class SortCards;

/// The deck that the player builds for a tournament has changed.
inline constexpr Event<> TOURNAMENT_UPDATE{"tournamentUpdate"};

/// The deck that the player builds for a tournament, and what they choose from next.
class UserDraftModel : public BusListener {
public:
    void load(const wire::DraftStatus& status, const std::string& version);
    /// Back to what the server last said.
    void revertPick(const std::string& version) { load(wire::DraftStatus(last_), version); }

    // Before the server has answered.
    void addCard(const std::string& card, const std::string& version);
    void addFaction(const std::string& faction) { factions_.push_back(faction); }

    const std::vector<UserCard>& getCards() const { return cards_; }
    const std::vector<std::string>& getFactionPicks() const { return factionPicks_; }
    const std::vector<std::string>& getFactionList() const { return factions_; }
    const std::vector<std::string>& getCardPicks() const { return offer_.cards; }
    /// For so many copies each offered card stands.
    std::int32_t getCardMulti() const { return offer_.multi; }
    const std::vector<UserCard>& getDeckList() const { return deck_; }
    bool isWaitingForConstructedDeck() const { return last_.waitingForConstructedDeck == true; }
    /// Whether there is anything to choose.
    bool isUnderWay() const {
        return isWaitingForConstructedDeck() || !offer_.cards.empty() || !factionPicks_.empty();
    }

    std::int32_t gamesWonThisEvent = 0;

private:
    Inject<SortCards> sorting_;
    wire::DraftStatus last_;
    std::vector<std::string> factions_;
    std::vector<std::string> factionPicks_;
    wire::CardOffer offer_;
    std::vector<UserCard> deck_;
    std::vector<UserCard> cards_;  // all that belong to the tournament
};

}  // namespace quill
