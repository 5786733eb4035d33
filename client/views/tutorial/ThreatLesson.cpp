#include "client/core/controls/CombatSelectedModel.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/tutorial/ForcedMoves.h"
#include "client/views/tutorial/NuxSteps.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/combat/ThreatZone.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

// The third match: where an enemy can strike, a spell against it, and how to read a piece.

namespace {

constexpr double BREATH = 0.5;  // seconds
constexpr std::string_view SPELLS[] = {"vortex",        "lightning_bolt", "sunburst",
                                       "searing_light", "iceweaving",     "incinerate"};
constexpr std::string_view CANDLES[] = {"flame_knight_tutorial", "flame_knight_tutorial_v2"};

TileList tilesOf(const BooleanMap2D& map) {
    TileList tiles;
    map.forEachTrue([&](std::int32_t x, std::int32_t y) { tiles.push_back({x, y}); });
    return tiles;
}

/// Nothing can be done in the first turn but this, one thing after the other.
Chain<> explainThreat(NuxCommand& step) {
    if (step.isDone("WarlockZoneEnemy") || !step.isLesson(3, 1) || step.isPlayback()) co_return;
    auto& restrict = step.get<NuxRestrict>();
    auto& nux = step.get<NuxModel>();
    const Piece enemy = step.lastUnit(false), own = step.lastUnit(true);
    const auto safe =
        enemy && own ? step.get<ThreatZone>().findTileOutside(enemy, own) : std::optional<Tile>();
    // Without them there is nothing to explain, and the locks must go.
    if (!safe) co_return step.complete("WarlockZoneEnemy");
    if (!step.places->isShown(enemy)) co_return;

    restrict.forceTapInstance = enemy;
    step.say(step.isPC() ? "nux.warlock.threatArea.pc" : "nux.warlock.threatArea",
             step.places->piece(enemy, Dock::CENTER_RIGHT, 0.5));
    co_await step.heard({GameDisplayEvent::ATTACK_TILES_SHOWN});
    restrict.forceTapInstance = nullptr;
    nux.freezeRedTiles = true;
    step.hush();
    co_await Pause{BREATH};

    NuxTarget red = step.places->middle();
    red.lit.pieces = {enemy};
    red.lit.tiles = tilesOf(step.get<AttackTargetStrategy>().moveAttackTiles(enemy));
    step.say("nux.warlock.explainRedTiles", red);
    co_await step.read();
    step.hush();
    co_await Pause{BREATH};

    restrict.pathRequired = restrict.forceMove = safe;
    NuxTarget way = step.places->tile(*safe, Dock::BOTTOM_LEFT, 0);
    way.lit.pieces = {own};
    way.lit.tiles = red.lit.tiles;
    step.say("nux.warlock.stayOutsideThreat", way);
    // The lit tile is all that must be tapped.
    step.get<CombatSelectedModel>().setSelected(own);
    co_await step.heard({NuxEvent::UNIT_MOVED});
    nux.freezeRedTiles = false;
    restrict.pathRequired = restrict.forceMove = std::nullopt;
    step.complete("WarlockZoneEnemy");
    step.send(GameDisplayEvent::HIDE_ATTACK_TILES);
}

/// On whom the card can be played, and paid, now.
Pieces victimsOf(NuxCommand& step, const CardSprite& card) {
    Pieces victims = step.units(false);
    std::erase_if(victims, [&](const Piece& enemy) {
        return std::ranges::count(cardsAgainst(step, enemy), &card,
                                  [](const auto& each) { return each.get(); }) == 0;
    });
    return victims;
}

/// Null unless it would hit somebody.
std::shared_ptr<CardSprite> findSpell(NuxCommand& step) {
    const auto hand = step.places->hand();
    for (const std::string_view spell : SPELLS) {
        const auto card = hand ? hand->findCardByName(spell) : nullptr;
        if (card && !victimsOf(step, *card).empty()) return card;
    }
    return nullptr;
}

Chain<> praise(NuxCommand& step) {
    if (!step.isLesson(3, 3)) co_return;
    step.say("nux.warlock.zoneWorked", step.places->middle());
    co_await step.read();
    step.hush();
    co_await Pause{BREATH};
    if (const auto card = findSpell(step)) {
        NuxTarget target = step.places->card(card);
        target.lit.pieces = victimsOf(step, *card);
        co_await step.tell("nux.warlock.spellCard", target, {ActionEvent::QUEUE});
        step.hush();
        // One thing after the other.
        co_await step.heard({NuxEvent::CARD_PLAYED, TurnEvent::NEW_TURN});
    }
    step.complete("WarlockZonePartTwo");
}

Piece lastCandle(const NuxCommand& step) {
    Piece last;
    for (const bool isOwn : {true, false}) {
        for (const Piece& unit : step.units(isOwn)) {
            if (std::ranges::count(CANDLES, unit->name()) > 0) last = unit;
        }
    }
    return last;
}

Chain<> readPiece(NuxCommand& step) {
    if (step.isDone("WarlockTooltip2") || !step.isDone("WarlockZonePartTwo")) co_return;
    if (!step.isLesson(3) || !step.isQuiet()) co_return;
    const Piece candle = lastCandle(step);
    if (!candle || !step.places->isShown(candle)) co_return;
    co_await explainPiece(step, step.places->piece(candle, Dock::CENTER_RIGHT, 0.5));
    step.send(NuxEvent::UPDATE);
}

}  // namespace

std::vector<NuxStep> threatLesson() {
    return {
        {"NuxWarlockZoneTutorial",
         &explainThreat,
         {HudCardEvent::INTRO_COMPLETE, NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxWarlockZonePartTwo", &praise, {NuxEvent::GOLD_RESET_DISPLAY}},
        {"NuxWarlockViewTooltip", &readPiece, {NuxEvent::GOLD_RESET_DISPLAY}},
    };
}

}  // namespace quill
