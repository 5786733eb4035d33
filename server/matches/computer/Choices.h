#pragma once

#include <string>
#include <vector>

#include "rules/state/actions/IAction.h"
#include "rules/state/actions/SpellData.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {
class HeadlessMatch;
}

namespace server {

/// One thing that a player could do. Unlike an action it is never changed by being done.
struct Choice {
    /// The action as a client would ask for it.
    quill::Action order(const std::string& player) const;
    bool isWalk() const { return card.empty() && target.empty(); }
    /// Whether it could be done elsewhere on the board, too: a walk, or a card aimed at a tile.
    bool hasPlace() const;
    /// What is done, wherever.
    std::string deed() const;
    /// The deed and its place.
    std::string name() const;

    std::string piece;     // who acts; empty when a card is played
    quill::TileList path;  // where it goes first
    std::string target;    // whom it attacks or heals, or what the card is aimed at
    std::int32_t cardId = 0;
    std::string card;
    std::vector<quill::SpellData::Discard> price;
};

/// Finds what the player here can do now. Hardly anything that it names is refused.
class Choices {
public:
    explicit Choices(quill::HeadlessMatch& match) : match_(match) {}

    std::vector<Choice> of(const std::string& player) const;
    /// Whom one piece can attack or heal, each target from one place only.
    std::vector<Choice> attacksOf(const std::string& player, std::string_view piece) const;

private:
    void addTargets(const quill::Piece& piece, std::vector<Choice>& choices) const;
    void addOrders(const quill::Piece& piece, std::vector<Choice>& choices) const;
    void addCasts(const quill::HandCard& card, const std::string& player,
                  std::vector<Choice>& choices) const;
    std::vector<std::string> aims(const quill::HandCard& card, const std::string& player) const;
    /// What is paid besides gold: the cheapest other card. False without one.
    bool addPrice(const quill::HandCard& card, const std::string& player, Choice& choice) const;

    quill::HeadlessMatch& match_;
};

}  // namespace server
