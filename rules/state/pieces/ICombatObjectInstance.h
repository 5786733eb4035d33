#pragma once

#include <functional>

#include "base/ServerLoaded.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/BoardAnswer.h"
#include "rules/state/pieces/EffectInstance.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class Effect;
class ICombatObject;
struct EffectSources;

/// A member that belongs to one object alone: a copy of the object begins without it.
template <class Value>
class OfOne : public Value {
public:
    OfOne() = default;
    OfOne(const OfOne&) : Value() {}
    OfOne& operator=(const OfOne&) = delete;
    OfOne& operator=(Value value) {
        Value::operator=(std::move(value));
        return *this;
    }
};

/// How much health and armour a piece has, or can have.
struct Vitals {
    std::int32_t hp = 0;
    std::int32_t armor = 0;
};

/// A piece on the board: what it is, whose, where and how well, and the effects that lie on it.
/// What is fixed about it says its definition, ICombatObject.
class ICombatObjectInstance : public ServerLoaded {
public:
    ICombatObjectInstance();
    ~ICombatObjectInstance() override;

    void load(const json::object& data) override;
    json::object save() const override;

    /// The same piece for another board, with effects of its own.
    Piece clone() const;

    virtual bool isBuilding() const = 0;
    /// 1 toward higher x, -1 toward lower x.
    virtual std::int32_t facing() const = 0;
    virtual void setFacing(std::int32_t facing) = 0;

    // Other pieces may feel a change of these, as of the auras among the effects: an aura ends
    // where its piece dies. So the board hears of each.
    const std::string& id() const { return id_; }
    void setId(std::string id) { change(id_, std::move(id)); }
    /// Of the definition.
    const std::string& name() const { return name_; }
    void setName(std::string name);
    /// A player's id, or "npc".
    const std::string& owner() const { return owner_; }
    void setOwner(std::string owner) { change(owner_, std::move(owner)); }
    std::int32_t x() const { return tile_.x; }
    void setX(std::int32_t x) { setTile({x, tile_.y}); }
    std::int32_t y() const { return tile_.y; }
    void setY(std::int32_t y) { setTile({tile_.x, y}); }
    Tile tile() const { return tile_; }
    void setTile(Tile tile);
    /// A dead piece stays on the board until it is removed.
    bool isDead() const { return health_ <= 0; }
    std::int32_t health() const { return health_; }
    void setHealth(std::int32_t health);

    // Where the piece is moving to: its tile, while it doesn't move.
    Tile getDestination() const { return destination_; }
    void setDestination(std::int32_t x, std::int32_t y) { destination_ = {x, y}; }
    bool atDestination() const { return tile_ == destination_; }
    /// Puts the piece there without a move.
    void resetPosition(std::int32_t x, std::int32_t y);

    /// Adds each kind of the effect, to an entry like it or as a new one. A stack of 0 counts as 1.
    void addEffect(const Effect* effect, std::int32_t stack);
    /// Takes one stack off every entry of the effect.
    void decrementEffectStack(const Effect& effect);
    /// Takes one stack off this very entry.
    void decrementStack(PieceEffect entry);
    /// One turn less for each entry.
    void decrementEffects();
    void setCharges(const PieceEffect& entry, std::int32_t charges);
    void removeEffectInstance(PieceEffect entry);
    /// Removes all entries of the effect and hands them over, the last one first.
    PieceEffects clearEffect(std::string_view effectName);
    void clearEffects();
    void removeEffects(const std::function<bool(const EffectInstance&)>& condition);

    /// All entries, in the order in which they were added, also those that aren't live.
    const PieceEffects& getRawEffects() const { return effects_; }
    PieceEffects getAllEffectInstances() const;
    PieceEffects getAllEffectInstancesWithCharges() const;
    /// The names of the live effects, each once.
    std::vector<std::string> getAllEffects() const;
    bool hasEffectByName(std::string_view effectName) const;
    /// Copies of the live entries of the kind.
    std::vector<EffectInstance> getMatchingEffects(std::string_view kind) const;

    std::string originalOwner;  // before the first change of control
    std::string revertOwner;    // gets the piece back at the turn's end; empty: it stays
    std::int32_t armor = 0;     // points, used up by damage
    bool isFoil = false;
    /// Lethal damage was stopped by the unit's "resolve", which is still to be taken off.
    bool consumeResolve = false;
    bool suppressMaxHpSync = false;  // at the next sync only

    void setBoard(BoardChanges changes) { changes_ = std::move(changes); }
    const BoardChanges& boardChanges() const { return changes_; }
    /// The count of changes of the effects that lie on the piece.
    std::uint64_t effectChanges() const { return effectChanges_; }

    // Kept here by those who work them out, and who know how long they hold.
    mutable const ICombatObject* definition = nullptr;
    mutable OfOne<std::unique_ptr<EffectSources>> effectSources;
    struct KnownVitals {
        std::uint64_t at = -1;  // of the counts from which they follow
        Vitals vitals;
    };
    mutable OfOne<KnownVitals> greatestVitals;

protected:
    ICombatObjectInstance(const ICombatObjectInstance&);
    virtual Piece copy() const = 0;

    void fields(Fields& field) override;

private:
    void changed() {
        if (changes_) ++changes_->pieces;
    }
    template <class Value>
    void change(Value& value, Value next) {
        value = std::move(next);
        changed();
    }
    void effectChanged(const EffectInstance& entry);
    EffectInstance& own(const PieceEffect& entry);
    void add(EffectInstance added, std::int32_t maxStack);

    std::string id_;
    std::string name_;
    std::string owner_;
    Tile tile_;
    Tile destination_;
    std::int32_t health_ = 0;
    PieceEffects effects_;
    OfOne<BoardChanges> changes_;
    std::uint64_t effectChanges_ = 0;
};

}  // namespace quill
