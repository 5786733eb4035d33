#pragma once

#include <cstdint>
#include <map>
#include <string_view>

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/map_objects/Piece.h"
#include "framework/util/Chain.h"

namespace client {

/// Puts effects on pieces and takes them off, with what follows for their health.
class EffectsManager : public BusListener {
public:
    struct Vitals {
        std::int32_t hp = 0;
        std::int32_t armor = 0;
    };
    /// By the piece's id.
    using VitalsByPiece = std::map<std::string, Vitals, std::less<>>;
    void add(const Piece& piece, std::string_view effectName, std::int32_t stack,
             bool delayUpdates = false);
    /// Takes one stack off.
    void remove(const Piece& piece, std::string_view effectName);
    /// All effects have one turn less.
    void decrement();
    void constrainMaxHealth(const Piece& piece);
    /// Spends one charge of each effect of the kind, in the list or on the piece.
    void removeForEffectStr(const Piece& piece, std::string_view kind,
                            const PieceEffects* list = nullptr);
    /// Spends the "resolve" of every unit that it saved.
    void checkResolve();
    /// The greatest health and armour of all pieces, to be compared after a change.
    VitalsByPiece beginMaxHpSync();
    VitalsByPiece endMaxHpSync(const VitalsByPiece& before);
    /// Health follows what was gained or lost at the top; pieces may die of it.
    Chain<> applyMaxHpSync(Action action, VitalsByPiece changes);
};

}  // namespace client
