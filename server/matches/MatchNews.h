#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace quill {
class Match;
}

namespace server {

class Room;

/// Something that a player did in a match.
struct Deed {
    /// "play" is a card from the hand; "walk" the columns and rows between the old and the new tile
    /// of a piece that was told to move; "beat" each of the opponent's pieces that doesn't stand
    /// any more; "heal" health that the player's pieces have more than before; "hit" health that
    /// the opponent's castle has less. "match" is one that counts, when it is over, and "win" a won
    /// one.
    std::string_view counter;
    std::int32_t amount = 1;
    /// The card's faction, or those of the player's deck.
    std::vector<std::string> teams = {};
    /// Of the unit that walked, fell, or came with the card.
    std::vector<std::string> creatureTypes = {};
    /// What the card is: "unit", "building" or "spell", and "trap".
    std::vector<std::string> cardKinds = {};

    bool tellsEnd() const { return counter == "match" || counter == "win"; }
};

/// What features hear of matches, once and before any client does: a match that is made anew from
/// its log tells nothing again. What they change is kept together with what they hear of.
class MatchNews {
public:
    /// Somebody has won, or both have lost.
    using Over = std::function<void(Room& room)>;
    void whenOver(Over function) { over_.push_back(std::move(function)); }
    void over(Room& room) const {
        for (const Over& function : over_) function(room);
    }

    /// A player has done something, who is no computer.
    using Done =
        std::function<void(const std::string& player, const quill::Match& match, const Deed& deed)>;
    void whenDone(Done function) { done_.push_back(std::move(function)); }
    void done(const std::string& player, const quill::Match& match, const Deed& deed) const {
        for (const Done& function : done_) function(player, match, deed);
    }

private:
    std::vector<Over> over_;
    std::vector<Done> done_;
};

}  // namespace server
