/*
 * Summons the units of a card component and lets their arrival take effect. For each step doAction
 * calls summon, which settles tiles and ids, makes the units and starts their animations, and then
 * has arrive bring them in one by one. The cast's action carries the shared state: usingPoints and
 * newUnits record tiles and ids, and nextUnit is the place in both, so findTiles must run before
 * takeId moves it on. SummonPlacement does the work on the board, and SummonNews informs the
 * player.
 */
#include <algorithm>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "base/Injector.h"
#include "base/Split.h"
#include "platform/data/Numbers.h"
#include "rules/play/effects/UnitFactory.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/play/spells/BaseSpellHandler.h"
#include "rules/play/spells/CastOnSummon.h"
#include "rules/play/spells/ShoveStealthUnitsAside.h"
#include "rules/play/spells/SummonPlacement.h"
#include "rules/play/targets/SpellComponentTargetStrategy.h"
#include "rules/play/targets/ValidPositionStrategy.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/outside/GameTexts.h"
#include "rules/state/pieces/ICombatObject.h"
#include "rules/state/pieces/UnitInstance.h"

namespace quill {

/// What is heard of units that come.
class SummonNews : public BusListener {
public:
    void announce(const Piece& unit) { sounds_->playSummon(unit->name()); }
    void tellOfNoRoom(std::string_view owner) {
        // The error is for the caster's own client; the other player isn't told.
        if (owner != player_->id()) return;
        send(PlayerGameControlsEvent::ERROR,
             {.error = texts_->get("error.noAutoSummonSpace"), .target = {}});
    }
    /// For the lessons, once it stands.
    void tellOfArrival(std::string_view owner, const Piece& unit) {
        if (owner != player_->id() || !tutorial_->isAnyTutorialMatch()) return;
        after(0.2, [this, unit] {
            // The unit may have left the board during the delay, so this is checked when the time
            // is up.
            if (match_->isOnBoard(unit)) send(NuxEvent::UNIT_PLACED, unit);
        });
    }

private:
    Inject<CurrentPlayer> player_;
    Inject<GameTexts> texts_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
};

INJECTABLE(SummonNews)
/// Brings units to the board, with all that their arrival sets off.
class SummonSpell : public BaseSpellHandler {
public:
    Chain<> doAction(Cast action, const SpellComponent& component) override;

private:
    /// A unit that is made but not on the board yet, and what is shown before it comes.
    struct Newcomer {
        Piece unit;
        // arrive puts the unit on the board when this is over.
        Together announced;
        // Its end opens the way for health changes, traps and triggers.
        Together shown;
    };

    /// How often the component summons.
    std::int32_t countSteps(const SpellAction& action, const SpellComponent& component) const;
    Chain<> summon(Cast action, const SpellComponent& component);

    TileList findTiles(SpellAction& action, const SpellComponent& component);
    TileList getSpawnTiles(const SpellAction& action, const SpellComponent& component,
                           platform::Point aim) const;
    /// Where the player's next unit must stand, if that is settled. It counts for one card only.
    std::optional<Tile> takeReplacementTile(const SpellAction& action) const;
    /// The tile nearest to the target in its column.
    std::optional<Tile> getAutoSummon(SpellAction& action, const SpellComponent& component) const;

    /// None when the server has dealt no more names.
    Piece makeUnit(const SpellAction& action, const SpellComponent& component, Tile tile,
                   std::string id);
    std::string takeName(const SpellAction& action, const SpellComponent& component) const;
    void strengthen(const Piece& unit, const PlayerSpell& card);
    Newcomer show(const Cast& action, const SpellComponent& component, const Piece& unit);

    Chain<> arrive(Cast action, const SpellComponent& component, Newcomer newcomer);

    Inject<CastOnSummon> triggers_;
    Inject<EffectsManager> manager_;
    Inject<ModifySpellModel> modify_;
    Inject<ShoveStealthUnitsAside> shove_;
    Inject<SummonNews> news_;
    Inject<SummonPlacement> placement_;
    Inject<UnitFactory> factory_;
    Inject<ValidPositionStrategy> positions_;
};

INJECTABLE(SummonSpell)

template <>
ISpellHandler& findHandler<SummonSpell>(Injector& injector) {
    return injector.get<SummonSpell>();
}

namespace {

// Used as the largest distance that getAutoSummon searches up and down from its aim.
constexpr std::int32_t FARTHEST_ROW = 4;
// It is short, and its unit acts before it is over.
constexpr std::string_view SWIFT_ANIMATION = "summon-unit";

bool isAutomatic(const SpellComponent& component) {
    return component.command == "auto_summon" || component.command == "auto_summon_random";
}

/// The effect that every unit of the component gets.
std::string extraEffectOf(const SpellComponent& component) {
    // The command wins over the values: "effect,x" gives x, and "effect" without a second part
    // gives nothing, even if there is a second value.
    if (component.command.starts_with("effect")) {
        const auto parts = split(component.command, ',');
        return parts.size() > 1 ? parts[1] : "";
    }
    return component.values.size() > 1 ? component.values[1] : "";
}

}  // namespace

Chain<> SummonSpell::doAction(Cast action, const SpellComponent& component) {
    const Match& match = *match_->current();
    // Checked before the first unit is made, so a wrong owner leaves the board as it was.
    if (action->owner != match.player1 && action->owner != match.player2) {
        throw std::runtime_error("invalid owner for summon spell ");
    }
    for (std::int32_t step = countSteps(*action, component); step > 0; --step) {
        // Each step ends before the next one starts, so the next chooses its tiles with the
        // earlier arrivals already played out.
        co_await summon(action, component);
    }
}

std::int32_t SummonSpell::countSteps(const SpellAction& action,
                                     const SpellComponent& component) const {
    const std::int32_t steps = action.multiplier == 0 ? 1 : action.multiplier;
    if (!component.hasModifier("died_this_turn")) return steps;
    const bool hasTurn = action.owner == match_->currentTurn();
    // With a multiplier of 2 and three deaths this makes 6 steps. Outside the caster's own turn it
    // makes none.
    return hasTurn ? steps * modify_->getDeathCountForCurrentPlayer() : 0;
}

// The units come one after the other, in this order on every client. Only what is shown before may
// overlap.
Chain<> SummonSpell::summon(Cast action, const SpellComponent& component) {
    const TileList tiles = findTiles(*action, component);
    std::vector<std::string> ids;
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        // Each tile takes an id, even if makeUnit then yields no unit, so ids and tiles share the
        // same index.
        ids.push_back(placement_->takeId(action->spellData.newUnits, action->nextUnit));
    }
    std::vector<Newcomer> newcomers;
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        // Has to come before the new unit takes the tile, which can look free to the caster while
        // a hidden enemy stands on it.
        shove_->execute(tiles[i]);
        const Piece unit = makeUnit(*action, component, tiles[i], ids[i]);
        if (unit) newcomers.push_back(show(action, component, unit));
    }
    // The animations have all been started by now; waiting for each arrival keeps the order.
    for (const Newcomer& newcomer : newcomers) co_await arrive(action, component, newcomer);
}

TileList SummonSpell::findTiles(SpellAction& action, const SpellComponent& component) {
    // Taken first, so that it is used up even when a recorded tile is returned next.
    const auto settled = takeReplacementTile(action);
    // What the other client or a replay has decided.
    TileList& known = action.spellData.usingPoints;
    // A recorded tile goes before a search, which could end elsewhere on another board. With one
    // known tile, nextUnit at 0 takes that tile and at 1 starts a search.
    if (isAutomatic(component) && action.nextUnit < known.size()) return {known[action.nextUnit]};
    TileList tiles;
    if (!isAutomatic(component)) {
        const platform::Point aim =
            settled ? platform::Point(settled->x, settled->y) : getAreaTarget(action);
        tiles = getSpawnTiles(action, component, aim);
    } else if (const auto tile = getAutoSummon(action, component)) {
        tiles = {*tile};
    } else {
        news_->tellOfNoRoom(action.owner);
    }
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        // Adds what is new and keeps what is recorded: with nextUnit at 0 and three tiles, an
        // empty list gets all three, while a list of three stays as it is.
        if (action.nextUnit + i >= known.size()) known.push_back(tiles[i]);
    }
    return tiles;
}

TileList SummonSpell::getSpawnTiles(const SpellAction& action, const SpellComponent& component,
                                    platform::Point aim) const {
    TileList tiles = {tileOf(aim)};
    const Spell* card = content_->card(action.spell);
    // A heavy card keeps its single aimed tile and skips the check for free tiles below.
    if (card && card->heavy) return tiles;
    const SpellComponentTargetData& target = component.targetCacheData;
    // With everywhere or chain the aimed tile alone remains; otherwise the component's area
    // decides.
    if (!target.everywhere && !target.chain) {
        tiles = componentTargets_->getAreaPoints(component, aim);
    }
    // This may leave no tile, and then summon makes no unit and uses no id.
    std::erase_if(tiles, [&](Tile tile) { return !positions_->isFreeInSight(tile, action.owner); });
    return tiles;
}

std::optional<Tile> SummonSpell::takeReplacementTile(const SpellAction& action) const {
    const Spell* card = content_->card(action.spell);
    if (!card || card->target.value != "__unit") return {};
    const auto tile = modify_->getReplacementPoint(action.owner);
    // Cleared before the check, so a tile that isn't free any more is given up too. Cards with
    // another target return earlier and leave it in place.
    modify_->clearReplacementPt(action.owner);
    return tile && positions_->isFreeInSight(*tile, action.owner) ? tile : std::nullopt;
}

std::optional<Tile> SummonSpell::getAutoSummon(SpellAction& action,
                                               const SpellComponent& component) const {
    Tile aim = tileOf(getTargetCoordinates(action));
    if (component.targetCacheData.castleMagnet) {
        // The magnet moves the aim to the first piece that the component targets; if there is
        // none, the aim stays.
        const Pieces drawn = getAreaTargetsFromComp(action, component).targets;
        if (!drawn.empty()) aim = drawn.front()->tile();
    }
    const auto isFree = [&](Tile tile) {
        // Tiles that this cast has already recorded count as taken, whether or not a unit stands
        // there.
        return positions_->isFreeInSight(tile, action.owner) &&
               std::ranges::count(action.spellData.usingPoints, tile) == 0;
    };
    if (isFree(aim)) return aim;
    for (std::int32_t distance = 1; distance <= FARTHEST_ROW; ++distance) {
        // From row 2 it tries 3, 1, 4, 0, 5, -1 and so on, so the higher row number goes first at
        // equal distance. Rows off the map are left for isFreeInSight to refuse.
        for (const std::int32_t row : {aim.y + distance, aim.y - distance}) {
            if (isFree({aim.x, row})) return Tile{aim.x, row};
        }
    }
    return {};
}

Piece SummonSpell::makeUnit(const SpellAction& action, const SpellComponent& component, Tile tile,
                            std::string id) {
    const std::string name = takeName(action, component);
    // summon leaves out such a unit and goes on with the next tile.
    if (name.empty()) return nullptr;
    // Obstacles belong to npc and not to the caster.
    const std::string owner = component.command == "obstacle" ? "npc" : action.owner;
    const Piece unit = factory_->create(name, action.spell, owner, tile, std::move(id));
    const std::string effect = extraEffectOf(component);
    if (!effect.empty()) manager_->add(unit, effect, 1);
    // Each unit of the cast gets the card's full bonus; it isn't shared out among them.
    if (const HandCard& card = action.getLocalSpell()) strengthen(unit, *card);
    placement_->prepare(unit);
    return unit;
}

std::string SummonSpell::takeName(const SpellAction& action,
                                  const SpellComponent& component) const {
    if (component.command == "__random" || component.command == "auto_summon_random") {
        // Uses up one of the dealt names, so it must be called once for a unit.
        return match_->matchData()->takeSpecialCard(component.getValue());
    }
    return content_->valueOf(component, action.spell);
}

void SummonSpell::strengthen(const Piece& unit, const PlayerSpell& card) {
    if (card.hasMod("gain_attack")) {
        manager_->add(unit, "attack_100", platform::toInt32(card.mod("gain_attack")));
    }
    if (card.hasMod("gain_health")) {
        const std::int32_t gain = platform::toInt32(card.mod("gain_health"));
        manager_->add(unit, "permanent_max_health", gain);
        // The current health rises along with the maximum: a gain of 2 turns a health of 5 into 7.
        unit->setHealth(unit->health() + gain);
    }
}

SummonSpell::Newcomer SummonSpell::show(const Cast& action, const SpellComponent& component,
                                        const Piece& unit) {
    Newcomer newcomer{unit, {}, {}};
    const platform::Point point(unit->x(), unit->y());
    const bool isSwift = animator_->getData(*action, component).animationName == SWIFT_ANIMATION;
    // A swift animation gets an empty callback for its end, so shown has nothing to wait for and
    // arrive goes straight on after the unit has been put down. announced is waited for in both
    // cases.
    animator_->spellAnimation(describeAnimation(action, component, point),
                              isSwift ? Done() : newcomer.shown.add(), newcomer.announced.add());
    news_->announce(unit);
    return newcomer;
}

Chain<> SummonSpell::arrive(Cast action, const SpellComponent& component, Newcomer newcomer) {
    // Refers to the coroutine's own copy of the newcomer, so it stays valid across the waits.
    const Piece& unit = newcomer.unit;
    co_await newcomer.announced.over();
    const bool fadesIn = animator_->getData(*action, component).fadeIn;
    // The unit stands from here on, but the health changes are held back until shown is over.
    const auto changes = co_await placement_->put(unit, fadesIn);
    co_await newcomer.shown.over();
    co_await manager_->applyMaxHpSync(changes);
    news_->tellOfArrival(action->owner, unit);
    // An action with a subAction springs no traps.
    if (!action->subAction()) co_await triggers_->springTraps(unit);
    // A trap may have killed the unit, and then neither its own triggers nor the reactions to it
    // run.
    if (unit->isDead()) co_return;
    // suppress_init doesn't skip this call but is passed on as false; the reactions follow either
    // way.
    co_await triggers_->castOwn(action->owner, unit, !component.hasModifier("suppress_init"));
    co_await triggers_->castReactions(action->owner, unit);
}

}  // namespace quill
