#pragma once

#include <string>
#include <vector>

#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/actions/SpellData.h"
#include "core/game/gameplay/map/Tile.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "core/game/gameplay/spells/PlayerSpell.h"

namespace client {
class HeadlessMatch;
}

namespace server {

/// One thing that a player could do. Unlike an action it is never changed by being done.
struct Choice {
    /// The action as a client would ask for it.
    client::Action order(const std::string& player) const;

    std::string piece;      // who acts; empty when a card is played
    client::TileList path;  // where it goes first
    std::string target;     // whom it attacks or heals, or what the card is aimed at
    std::int32_t cardId = 0;
    std::string card;
    std::vector<client::SpellData::Discard> price;
};

/// Finds what the player here can do now. Hardly anything that it names is refused.
class Choices {
public:
    explicit Choices(client::HeadlessMatch& match) : match_(match) {}

    std::vector<Choice> of(const std::string& player) const;
    /// Whom one piece can attack or heal, each target from one place only.
    std::vector<Choice> attacksOf(const std::string& player, std::string_view piece) const;

private:
    void addTargets(const client::Piece& piece, std::vector<Choice>& choices) const;
    void addOrders(const client::Piece& piece, std::vector<Choice>& choices) const;
    void addCasts(const client::HandCard& card, const std::string& player,
                  std::vector<Choice>& choices) const;
    std::vector<std::string> aims(const client::HandCard& card, const std::string& player) const;
    /// What is paid besides gold: the cheapest other card. False without one.
    bool addPrice(const client::HandCard& card, const std::string& player, Choice& choice) const;

    client::HeadlessMatch& match_;
};

}  // namespace server
