#pragma once

#include <string>
#include <vector>

#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"
#include "server/matches/MatchNews.h"

namespace quill {
class HeadlessMatch;
class IAction;
}  // namespace quill

namespace server {

/// Remembers a board, to say later what a player has done there meanwhile.
class Witness {
public:
    explicit Witness(quill::HeadlessMatch& match);

    /// `action` is what the player did, or null when they ended their turn.
    std::vector<Deed> deedsOf(const std::string& player, const quill::IAction* action) const;

private:
    struct Seen {
        quill::Piece piece;
        std::string owner;
        quill::Tile tile;
        std::int32_t health;
    };

    Deed playOf(const std::string& card) const;
    std::vector<std::string> creatureTypesOf(const quill::Piece& piece) const;
    void addWalk(const std::string& piece, std::vector<Deed>& deeds) const;
    void addChange(const Seen& before, const std::string& player, std::vector<Deed>& deeds) const;

    quill::HeadlessMatch& match_;
    std::vector<Seen> board_;
};

}  // namespace server
