/*
 * Compares the board as it was when the Witness was made with the board at the time of the
 * question, and writes the difference down as deeds. It must therefore be made before the action
 * is carried out and asked afterwards. Card and walk are taken from the action, while healing,
 * hits and beaten pieces follow from the health of each remembered piece. Pieces that have
 * appeared meanwhile are not compared.
 */
#include "server/matches/Witness.h"

#include <algorithm>
#include <cstdlib>

#include "rules/play/HeadlessMatch.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/Unit.h"

namespace server {

using quill::Piece;

Witness::Witness(quill::HeadlessMatch& match) : match_(match) {
    for (const Piece& piece : match_.match().boardObjects()) {
        if (piece->isDead()) continue;
        // Owner, tile and health are copied, because the piece itself may change as the match goes
        // on.
        board_.push_back({piece, piece->owner(), piece->tile(), piece->health()});
    }
}

std::vector<Deed> Witness::deedsOf(const std::string& player, const quill::IAction* action) const {
    std::vector<Deed> deeds;
    // A cast of null gives null, so the end of a turn skips both of these and leaves only the
    // changes of the board.
    if (const auto* cast = dynamic_cast<const quill::SpellAction*>(action)) {
        deeds.push_back(playOf(cast->spell));
    }
    if (const auto* walk = dynamic_cast<const quill::PathAction*>(action)) {
        addWalk(*quill::actingPiece(*walk), deeds);
    }
    for (const Seen& before : board_) addChange(before, player, deeds);
    return deeds;
}

Deed Witness::playOf(const std::string& card) const {
    const auto& content = match_.get<quill::MatchContent>();
    const quill::Spell* spell = content.card(card);
    Deed deed{.counter = "play"};
    // A card that the content doesn't know still counts as played, but without team or kind.
    if (!spell) return deed;
    if (!spell->team.empty()) deed.teams = {spell->team};
    deed.cardKinds = {spell->spell_type.empty() ? "spell" : spell->spell_type};
    // A trap has two kinds: this one and that of the line before.
    if (spell->trap) deed.cardKinds.emplace_back("trap");
    if (const quill::Unit* unit = content.unit(spell->unitOrBuildingDisplay))
        deed.creatureTypes = unit->getCreatureTypeList();
    return deed;
}

std::vector<std::string> Witness::creatureTypesOf(const Piece& piece) const {
    const quill::Unit* unit = match_.get<quill::MatchContent>().unit(piece);
    return unit ? unit->getCreatureTypeList() : std::vector<std::string>();
}

void Witness::addWalk(const std::string& piece, std::vector<Deed>& deeds) const {
    const auto before =
        std::ranges::find_if(board_, [&](const Seen& each) { return each.piece->id() == piece; });
    const Piece now = match_.match().getExistingCombatObject(piece);
    // A piece that wasn't on the board before, or is gone now, has walked nowhere.
    if (before == board_.end() || !now) return;
    // Counts from the first tile to the last, not along the path: from (2,3) to (4,2) it is 2 + 1
    // = 3.
    const std::int32_t tiles = std::abs(now->x() - before->tile.x) +  //
                               std::abs(now->y() - before->tile.y);
    if (tiles == 0) return;
    deeds.push_back({.counter = "walk", .amount = tiles, .creatureTypes = creatureTypesOf(now)});
}

void Witness::addChange(const Seen& before, const std::string& player,
                        std::vector<Deed>& deeds) const {
    const Piece now = match_.match().getExistingCombatObject(before.piece->id());
    // A piece that is gone or below 0 counts as 0, so a blow that takes it from 5 to -2 is a loss
    // of 5, not 7.
    const std::int32_t gained = (now ? std::max(now->health(), 0) : 0) - before.health;
    if (before.owner == player) {
        if (gained > 0) deeds.push_back({.counter = "heal", .amount = gained});
        return;
    }
    // Pieces that belong to neither of the two give no deeds.
    if (before.owner != match_.match().getCurrentOpponent(player)) return;
    const bool isCastle =
        match_.get<quill::GetMainBase>().findByOwner(before.owner) == before.piece;
    if (isCastle && gained < 0) deeds.push_back({.counter = "hit", .amount = -gained});
    if (now && !now->isDead()) return;
    // Takes the remembered piece, as there may be none on the board any more.
    deeds.push_back({.counter = "beat", .creatureTypes = creatureTypesOf(before.piece)});
}

}  // namespace server
