#pragma once

#include <cstdint>
#include <string_view>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "base/OrderedMap.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

class AttributeProvider;
class CastOnDeath;
class CombatAnimator;
class CombatObjectDeathDisplay;
class Effect;
class EffectReach;
class EffectsProvider;
class GetMainBase;
class MatchContent;
class MatchModel;
class MatchSounds;

/// Puts effects on pieces and takes them off, with what follows for their health.
class EffectsManager : public BusListener {
public:
    /// Of all pieces, in the order of the board.
    using BoardVitals = std::vector<std::pair<const ICombatObjectInstance*, Vitals>>;
    /// By the piece's id, in the order of the board.
    using VitalsByPiece = OrderedMap<Vitals>;

    /// With `delayUpdates` neither the piece's health nor its display follows.
    void add(const Piece& piece, std::string_view effectName, std::int32_t stack,
             bool delayUpdates = false);
    /// Takes one stack off.
    void remove(const Piece& piece, std::string_view effectName);
    void removeStealth(const Piece& piece);
    /// All effects have one turn less; some end with the turn of their piece's owner.
    void decrement();
    /// Whether health rises and falls with its maximum. With older content it only stays below it.
    bool followsMaximum() const;
    void constrainMaxHealth(const Piece& piece);
    /// Spends one charge of each effect of the kind, in the list or on the piece.
    void removeForEffectStr(const Piece& piece, std::string_view kind,
                            const PieceEffects* list = nullptr);
    /// Spends the "resolve" of every unit that it saved.
    void checkResolve();
    /// The greatest health and armour of all pieces, to be compared after a change.
    BoardVitals beginMaxHpSync() const;
    /// By how much they have changed.
    VitalsByPiece endMaxHpSync(const BoardVitals& before) const;
    /// Health follows what was gained or lost at the top; pieces may die of it.
    Chain<> applyMaxHpSync(VitalsByPiece changes);
    /// For pieces that an effect has left without health.
    Chain<> die(Pieces dead);

private:
    /// Null also for an effect that the piece can't have.
    const Effect* find(const Piece& piece, std::string_view effectName) const;
    void tellOfAura(const Effect& effect);
    const Vitals& greatestVitals(const Piece& piece) const;
    bool isFreezeHeld() const;
    void expireForTarget(const Piece& piece, bool isFreezeHeld);
    void clearOneTurnModifiers();
    /// Returns those who died of it.
    Pieces apply(const VitalsByPiece& changes);

    Inject<AttributeProvider> attributes_;
    Inject<CastOnDeath> castOnDeath_;
    Inject<CombatAnimator> animator_;
    Inject<CombatObjectDeathDisplay> deathDisplay_;
    Inject<EffectReach> reach_;
    Inject<EffectsProvider> provider_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
};

/// Gives effects to players: they lie on the castle.
class PlayerEffectsManager : public BusListener {
public:
    void add(std::string_view playerId, std::string_view effectName);

private:
    Inject<EffectsManager> manager_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchContent> content_;
};

}  // namespace quill
