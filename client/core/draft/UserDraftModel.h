#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Received.h"
#include "client/core/collection/UserCard.h"

namespace quill {

class SortCards;

/// The deck that the player builds for a tournament has changed.
inline constexpr Event<> TOURNAMENT_UPDATE{"tournamentUpdate"};

/// The deck that the player builds for a tournament, and what they choose from next.
class UserDraftModel : public BusListener {
public:
    void load(const Received& status, const std::string& version);
    /// Back to what the server last said.
    void revertPick(const std::string& version) { load(Received(last_), version); }

    // Before the server has answered.
    void addCard(const std::string& card, const std::string& version);
    void addFaction(const std::string& faction) { factions_.push_back(faction); }

    const std::vector<UserCard>& getCards() const { return cards_; }
    const std::vector<std::string>& getFactionPicks() const { return factionPicks_; }
    const std::vector<std::string>& getFactionList() const { return factions_; }
    const std::vector<std::string>& getCardPicks() const { return cardPicks_; }
    /// For so many copies each offered card stands.
    std::int32_t getCardMulti() const { return cardMulti_; }
    const std::vector<UserCard>& getDeckList() const { return deck_; }
    bool isWaitingForConstructedDeck() const { return isWaitingForDeck_; }
    /// Whether there is anything to choose.
    bool isUnderWay() const {
        return isWaitingForDeck_ || !cardPicks_.empty() || !factionPicks_.empty();
    }

    std::int32_t gamesWonThisEvent = 0;

private:
    Inject<SortCards> sorting_;
    Received last_;
    std::vector<std::string> factions_;
    std::vector<std::string> factionPicks_;
    std::vector<std::string> cardPicks_;
    std::int32_t cardMulti_ = 1;
    std::vector<UserCard> deck_;
    std::vector<UserCard> cards_;  // all that belong to the tournament
    bool isWaitingForDeck_ = false;
};

}  // namespace quill
