#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "rules/state/pieces/Piece.h"

namespace quill {
class HeadlessMatch;
}

namespace server {

/// What counts how much, in points of attack damage.
struct Weights {
    // Of a piece.
    double cost = 0.8;
    double damage = 1;
    double health = 0.4;
    double range = 0.4;
    double heal = 0.4;
    double step = 0.12;  // away from the other castle, for each point of damage
    double march = 0;    // toward it
    double risk = 0.35;  // the part of an own piece that is lost if it can be killed
    double threat = 0.08;
    double own = 1;       // an own piece or castle, against one like it of the opponent
    double effect = 0.4;  // for the card that gives it, and each of its gold
    // Of a castle.
    double castle = 1.2;
    double lowCastle = 12;  // divided by its health
    double castleRisk = 0.15;
    double lethalRisk = 40;
    double castleThreat = 0.15;
    double lethalThreat = 5;

    double card = 0.6;  // in hand
};

/// What it is worth to have an effect, by its name: what the cards cost that give it to friends,
/// and less than nothing if they give it to enemies. It shows what no number of a piece tells.
using EffectWorth = std::unordered_map<std::string, double>;

/// How good a board is for a player: what stands on it, how safe the castles are, and the cards in
/// hand. It knows what pieces can do and what they cost, and no piece by its name.
class BoardValue {
public:
    /// More than everything else together.
    static constexpr double VICTORY = 1e6;

    /// For a match that is loaded.
    BoardValue(quill::HeadlessMatch& match, const Weights& weights);

    /// Castles count for more once the end of the match is near: the player's pieces are worth
    /// much more than the opponent's, or a few blows fell the castle. To be asked once a turn,
    /// since boards are only alike in value while castles count the same.
    void seeTheEnd(const std::string& player);
    /// For who has just done everything they wanted to do in their turn.
    double of(const std::string& player) const;

private:
    /// What counts about a piece, looked up once.
    struct Fighter {
        quill::Piece piece;
        std::int32_t vitality = 0;
        std::uint64_t effectChanges = 0;  // the rest follows from these
        bool isCastle = false;
        double health = 0;  // with what protects it
        double damage = 0;  // in its next turn
        std::int32_t range = 0;
        std::int32_t reach = 0;  // after a walk
        double worth = 0;
        double danger = 0;  // damage that can come in the next turn of the others
    };

    Fighter look(const quill::Piece& piece) const;
    /// Of those that lie on it and those that reach it.
    std::uint64_t effectChanges(const quill::Piece& piece) const;
    /// It may have walked.
    bool isUnchanged(const Fighter& known, const quill::Piece& piece) const;
    std::vector<Fighter> everybody() const;
    double effectsOn(const quill::Piece& piece) const;
    /// Whom the others can reach in their next turn.
    static void findDangers(std::vector<Fighter>& fighters);
    // For their owner.
    double ofCastle(const Fighter& castle, bool isOwn) const;
    /// `goal` is the castle that it marches on.
    double ofPiece(const Fighter& fighter, bool isOwn, const Fighter* goal) const;

    quill::HeadlessMatch& match_;
    Weights weights_;
    EffectWorth effects_;
    /// Many boards differ only in where a single piece stands.
    mutable std::vector<Fighter> last_;
};

}  // namespace server
