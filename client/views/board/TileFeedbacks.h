#pragma once

#include <cstdint>

#include "base/BusListener.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttackTargetStrategy;
class CurrentPlayer;
class GameActionAuthorizer;
class GetMainBase;
class GetTileDisplayPoint;
class MatchModel;
class NuxModel;
class ObjectView;
class Pathing;
class SoundSystem;
class SpellInterfaceModel;
class SpellTargetStrategy;
class StealthDisplayStrategy;
class TargetReticuleStrategy;
class ValidPositionStrategy;
struct MovementPathingCache;

/// Marks whole tiles of the board in one colour.
class BaseTileFeedback : public BusListener {
public:
    static constexpr std::uint32_t PLACE = 0xDDB8FF;  // lavender is seen on grass, snow and sand

    bool isShowing() const { return tiles_.hasAnyActive(); }
    const BooleanMap2D& tiles() const { return tiles_; }

protected:
    struct Looks {
        const char* name;  // begins the names of its pictures
        std::uint32_t rgb;
        std::int32_t layer;
    };
    explicit BaseTileFeedback(const Looks& looks) : looks_(looks) {}

    /// In place of those that are marked now; the ones that stay don't flicker.
    void show(const BooleanMap2D& tiles);
    void hideAll() { show({}); }

private:
    void mark(Tile tile);

    Inject<GetTileDisplayPoint> points_;
    Inject<ObjectView> objects_;
    const Looks looks_;
    BooleanMap2D tiles_;
};

/// Marks where the selected unit can go.
class UnitMoveTilesFeedback : public BaseTileFeedback {
public:
    UnitMoveTilesFeedback();
    void postConstruct();

private:
    void onShow(const Piece& unit);
    void onHide() { onShow(nullptr); }
    void update();

    Inject<GameActionAuthorizer> authorizer_;
    Inject<MovementPathingCache> cache_;
    Inject<Pathing> pathing_;
};

/// Marks how far the selected piece strikes when it can't move any more.
class UnitMoveAttackTilesFeedback : public BaseTileFeedback {
public:
    UnitMoveAttackTilesFeedback();
    void postConstruct();

private:
    void update();

    Inject<TargetReticuleStrategy> targets_;
};

/// Marks what an enemy threatens in its next turn, and from where their castle can be struck.
class UnitEnemyRangeFeedback : public BaseTileFeedback {
public:
    UnitEnemyRangeFeedback();
    void postConstruct();

    /// From where who fights hand to hand can strike the castle; the board may close some of it.
    BooleanMap2D tilesBeside(const Piece& castle) const;

private:
    void onShow(const Piece& piece);
    void hide() { onShow(nullptr); }
    void reset();
    void update();

    Inject<AttackTargetStrategy> targets_;
    Inject<GetMainBase> castles_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<StealthDisplayStrategy> stealth_;
    Inject<ValidPositionStrategy> positions_;
    Piece piece_;
};

/// Marks where the card in the player's hand may be placed.
class SpellSelectedTileFeedback : public BaseTileFeedback {
public:
    SpellSelectedTileFeedback();
    void postConstruct();

private:
    void update();

    Inject<CurrentPlayer> player_;
    Inject<MatchModel> match_;
    Inject<SpellInterfaceModel> cards_;
    Inject<SpellTargetStrategy> targets_;
};

/// Flashes where a card was dropped that can't be played there.
class HudDragCardTileFeedback : public BusListener {
public:
    void postConstruct();

private:
    void showInvalid(const Tile& tile);

    Inject<GetTileDisplayPoint> points_;
    Inject<ObjectView> objects_;
    Inject<SoundSystem> sound_;
};

}  // namespace quill
