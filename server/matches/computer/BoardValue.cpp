/*
 * Says in one number how well a board stands for a player: what is theirs adds to it, what is the
 * opponent's takes away. Each living piece is first summed up as a Fighter, then the dangers
 * between them are added, and castles and other pieces are valued by formulas of their own.
 * Fighters are remembered from one valuation to the next and used again while their piece is
 * unchanged. What effects are worth is found once, when the object is made.
 */
#include "server/matches/computer/BoardValue.h"

#include <algorithm>
#include <cmath>

#include "rules/play/HeadlessMatch.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/EffectReach.h"
#include "rules/play/effects/EffectsProvider.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace server {

using quill::Piece;

namespace {

// Judges an effect by the cards that bring it: one more than the cost, negative if it is aimed at
// enemies. A card of cost 3 makes it worth 4 or -4. Components aimed at both sides tell nothing
// and are skipped; those that name neither count as friendly.
EffectWorth findEffects(quill::SpellModel& cards, const std::string& version) {
    EffectWorth worth;
    cards.verifySpells(version);
    for (const auto& [name, card] : *cards.fastUncheckedGetIndex(version)) {
        for (const auto& component : card->components) {
            const std::string& options = component->v2TargetOptions;
            const bool isForEnemies = options.find("enemy") != options.npos;
            const bool isForFriends = options.find("friendly") != options.npos;
            if (component->handler != "EffectSpell" || (isForEnemies && isForFriends)) continue;
            const double price = 1 + card->cost;
            for (const std::string& value : component->values) {
                // "name|2" are two of them.
                double& entry = worth[value.substr(0, value.find('|'))];
                // The cheapest card decides, and 0 means that none has been seen yet. Enemy cards
                // of cost 4 and then 2 give first -5, then -3.
                if (entry == 0 || price < std::abs(entry)) entry = isForEnemies ? -price : price;
            }
        }
    }
    return worth;
}

}  // namespace

BoardValue::BoardValue(quill::HeadlessMatch& match, const Weights& weights)
    : match_(match),
      weights_(weights),
      effects_(findEffects(match.get<quill::SpellModel>(),
                           match.get<quill::MatchContent>().version())) {}

double BoardValue::effectsOn(const Piece& piece) const {
    double worth = 0;
    const std::string* last = nullptr;
    for (const quill::PieceEffect& entry : piece->getRawEffects()) {
        // An effect of several kinds has as many entries.
        if (!entry->isLive() || (last && *last == entry->name)) continue;
        // Only neighbours of the same name are taken as one; a name that returns after another
        // counts again.
        last = &entry->name;
        const auto found = effects_.find(entry->name);
        if (found != effects_.end()) worth += found->second;
    }
    return worth * weights_.effect;
}

std::uint64_t BoardValue::effectChanges(const Piece& piece) const {
    return piece->effectChanges() + match_.get<quill::EffectReach>().changes(piece);
}

// The tile isn't compared, because look() stores nothing that it reads from it directly; distances
// and dangers are worked out anew each time.
bool BoardValue::isUnchanged(const Fighter& known, const Piece& piece) const {
    return known.piece == piece && known.vitality == piece->health() + piece->armor &&
           known.effectChanges == effectChanges(piece);
}

BoardValue::Fighter BoardValue::look(const Piece& piece) const {
    const auto& attributes = match_.get<quill::AttributeProvider>();
    const auto& content = match_.get<quill::MatchContent>();
    const quill::ICombatObject& row = content.definition(piece);
    Fighter fighter{.piece = piece,
                    .vitality = piece->health() + piece->armor,
                    .effectChanges = effectChanges(piece),
                    .isCastle = row.main_base};
    const double dots =
        match_.get<quill::EffectsProvider>().getEffects(piece, "dot", quill::EffectFilter::BASIC);
    // Damage over time weighs one and a half times: vitality 6, armor 1 and dots of 2 make 6 + 1 -
    // 3 = 4. The result may be negative, so those who divide by it set a lower limit.
    fighter.health = fighter.vitality + attributes.armor(piece) - 1.5 * dots;
    fighter.worth = piece->getRawEffects().empty() ? 0 : effectsOn(piece);
    // For a castle only the effects count here; ofCastle() adds its health with weights of its
    // own.
    if (fighter.isCastle) return fighter;
    fighter.damage = attributes.attackDamage(piece);
    fighter.range = attributes.range(piece);
    // How far it can strike next turn. Several moves count as one: range 1, movement 3 and two
    // moves reach 4. Without a move left, or for a building, it is the range alone.
    fighter.reach = fighter.range + (piece->isBuilding()
                                         ? 0
                                         : attributes.nextTurnMovement(piece) *
                                               std::min(1, attributes.nextTurnMoveCount(piece)));
    const quill::Spell* card = content.card(row.spell_display);
    // A piece without a card counts as one of cost 1. Health has a floor of 0.3, so that a piece
    // about to die of its effects isn't valued below that, and range adds only from 2 on.
    fighter.worth += (card ? card->cost : 1) * weights_.cost + fighter.damage * weights_.damage +
                     std::max(fighter.health, 0.3) * weights_.health +
                     (fighter.range - 1) * weights_.range + row.heal * weights_.heal;
    return fighter;
}

// Adds up the damage of all enemies that can reach a piece. An attacker counts in full for each
// target within its reach, though it may not strike them all.
void BoardValue::findDangers(std::vector<Fighter>& fighters) {
    for (const Fighter& attacker : fighters) {
        if (attacker.damage <= 0) continue;
        for (Fighter& target : fighters) {
            if (target.piece->owner() != attacker.piece->owner() &&
                quill::RangeStrategy::getRangeDistance(attacker.piece, target.piece) <=
                    attacker.reach) {
                target.danger += attacker.damage;
            }
        }
    }
}

double BoardValue::ofCastle(const Fighter& castle, bool isOwn) const {
    const double fall = isOwn ? weights_.lethalRisk : weights_.lethalThreat;
    // The last part grows as health runs out: a tenth of lowCastle at 10 health, half of it at 2,
    // and at most twice, since the divisor stays at 0.5 or more.
    const double worth = castle.worth + castle.health * weights_.castle -
                         weights_.lowCastle / std::max(castle.health, 0.5);
    return worth * (isOwn ? weights_.own : 1) -
           castle.danger * (isOwn ? weights_.castleRisk : weights_.castleThreat) -
           (castle.danger >= castle.health ? fall : 0);
}

double BoardValue::ofPiece(const Fighter& fighter, bool isOwn, const Fighter* goal) const {
    // The share of the piece that is likely to be lost: danger 3 against health 4 is 0.75, and
    // more danger than health is still 1.
    const double lost = std::min(1.0, fighter.danger / std::max(fighter.health, 0.5));
    const double worth = fighter.worth * (isOwn ? weights_.own * (1 - lost * weights_.risk)
                                                : 1 - lost * weights_.threat);
    if (!goal || fighter.piece->isBuilding()) return worth;
    constexpr double FARTHEST = 10;  // so that nobody is worth less for being on the board
    const double distance = quill::RangeStrategy::getRangeDistance(fighter.piece, goal->piece);
    // Damage 4 at distance 3 adds 2 * (7 * march - 3 * step), so strong pieces gain more by coming
    // nearer to the castle.
    return worth + fighter.damage * 0.5 *
                       (weights_.march * (FARTHEST - distance) - weights_.step * distance);
}

std::vector<BoardValue::Fighter> BoardValue::everybody() const {
    std::vector<Fighter> fighters;
    for (const Piece& piece : match_.match().boardObjects()) {
        if (piece->isDead()) continue;
        const std::size_t place = fighters.size();
        // Compared by place among the living. When a piece is gone, those behind it move up and
        // are looked at again, which costs time but changes no value.
        const bool isKnown = place < last_.size() && isUnchanged(last_[place], piece);
        fighters.push_back(isKnown ? last_[place] : look(piece));
    }
    // Remembered before findDangers() adds to the fighters that are returned. Otherwise a Fighter
    // used again would bring its old danger along, and it would grow with each valuation.
    last_ = fighters;
    return fighters;
}

// Turns the weights towards the opponent's castle when the end is near. They stay changed, and a
// second call would raise them again: castle by 2.5 * 2.5 = 6.25.
void BoardValue::seeTheEnd(const std::string& player) {
    constexpr double LEAD = 2;  // times the opponent's pieces
    constexpr double FEW_BLOWS = 6;
    constexpr double MORE = 2.5;
    double own = 0, others = 0;
    bool isNear = false;
    for (const Fighter& fighter : everybody()) {
        const bool isOwn = fighter.piece->owner() == player;
        if (!fighter.isCastle) (isOwn ? own : others) += std::max(fighter.worth, 0.0);
        if (fighter.isCastle && !isOwn && fighter.health <= FEW_BLOWS) isNear = true;
    }
    constexpr double A_FEW_PIECES = 12;
    // With the castle not yet near its fall, the player needs pieces worth 12 and twice those of
    // the others: 14 against 7 is enough, 14 against 8 isn't.
    if (!isNear && (own < A_FEW_PIECES || own < LEAD * others)) return;
    weights_.castle *= MORE;
    weights_.march += weights_.step * (MORE - 1);
    weights_.castleThreat *= MORE;
}

double BoardValue::of(const std::string& player) const {
    const std::string& victor = match_.victor();
    if (!victor.empty()) {
        // Once the match is decided, nothing else on the board counts.
        return victor == player ? VICTORY : victor == quill::VictoryManager::TIE ? 0 : -VICTORY;
    }
    std::vector<Fighter> fighters = everybody();
    findDangers(fighters);
    const auto isOwn = [&](const Fighter& fighter) { return fighter.piece->owner() == player; };
    // These point into fighters, so nothing may be added to it from here on. Where a castle is
    // missing the pointer stays null, and ofPiece() leaves out the march.
    const Fighter* goals[2] = {};  // for the player's pieces the second one
    for (const Fighter& fighter : fighters) {
        if (fighter.isCastle) goals[isOwn(fighter) ? 0 : 1] = &fighter;
    }
    double value = 0;
    for (const Fighter& fighter : fighters) {
        const bool own = isOwn(fighter);
        const double worth =
            fighter.isCastle ? ofCastle(fighter, own) : ofPiece(fighter, own, goals[own ? 1 : 0]);
        value += own ? worth : -worth;
    }
    const std::string opponent = match_.match().getCurrentOpponent(player);
    // A card that has just come may be the one that was missing.
    constexpr double NEW_CARD = 0.25;
    // Four cards in hand and an idCounter of 8 are worth 4 * card + 2; an owner without a hand
    // gets 0.
    const auto cards = [this](const std::string& owner) {
        const quill::PlayerSpells* hand = match_.match().getPlayerSpells(owner);
        return hand ? weights_.card * double(hand->getList().size()) + NEW_CARD * hand->idCounter
                    : 0;
    };
    return value + cards(player) - cards(opponent);
}

}  // namespace server
