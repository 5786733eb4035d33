/*
 * Keeps the state of one piece: its health, owner, tile and the effects that lie on it. Effects
 * are shared entries that others see as constant; writes go through own(), which counts the change
 * before it hands out the entry. Every change of effects raises effectChanges_, while changed() is
 * kept for what matters to other pieces, such as auras or a change between alive and dead. add()
 * merges like entries, and the queries mostly skip those that are no longer live.
 */
#include "rules/state/pieces/ICombatObjectInstance.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/EffectSources.h"

namespace quill {

ICombatObjectInstance::ICombatObjectInstance() = default;
ICombatObjectInstance::ICombatObjectInstance(const ICombatObjectInstance&) = default;
ICombatObjectInstance::~ICombatObjectInstance() = default;

void ICombatObjectInstance::fields(Fields& field) {
    field("_id", id_);
    field("name", name_);
    field("health", health_);
    field("owner", owner_);
    field("x", tile_.x);
    field("y", tile_.y);
    field("originalOwner", originalOwner);
    field("revertOwner", revertOwner);
    field("isFoil", isFoil);
    field("armor", armor);
}

void ICombatObjectInstance::load(const json::object& data) {
    ServerLoaded::load(data);
    // Effects aren't among fields(), so load() and save() handle them separately and must agree on
    // the key.
    effects_ = readRecords<EffectInstance, const EffectInstance>(platform::member(data, "effects"));
    destination_ = tile_;
    // The name may be another one now, so the definition found for the old name is dropped.
    definition = nullptr;
    ++effectChanges_;
    changed();
}

json::object ICombatObjectInstance::save() const {
    json::object data = ServerLoaded::save();
    data["effects"] = writeRecords(effects_);
    return data;
}

Piece ICombatObjectInstance::clone() const {
    Piece piece = copy();
    // copy() shares the effect entries with the original. Each gets its own here, or a change to
    // the clone's effects would show on the original too.
    for (PieceEffect& entry : piece->effects_) entry = std::make_shared<EffectInstance>(*entry);
    return piece;
}

void ICombatObjectInstance::setName(std::string name) {
    // The definition belongs to the old name and has to be looked up again.
    definition = nullptr;
    change(name_, std::move(name));
}

void ICombatObjectInstance::setHealth(std::int32_t health) {
    const bool wasDead = isDead();
    health_ = health;
    // Damage that leaves isDead() as it was isn't reported, which spares the board needless work.
    if (isDead() != wasDead) changed();
}

void ICombatObjectInstance::setTile(Tile tile) {
    tile_ = tile;
    // A step is reported through move() and not changed(), since the board decides whether steps
    // count as changes of its pieces. Off the board there is nothing to tell.
    if (changes_) changes_->move();
}

void ICombatObjectInstance::resetPosition(std::int32_t x, std::int32_t y) {
    setTile({x, y});
    // Without this the piece would still have its old destination.
    destination_ = tile_;
}

void ICombatObjectInstance::effectChanged(const EffectInstance& entry) {
    ++effectChanges_;
    // Other pieces feel nothing of a plain effect, so the count of the piece itself is enough for
    // that.
    if (entry.isAura()) changed();
}

// All entries were made here, and none of them constant.
EffectInstance& ICombatObjectInstance::own(const PieceEffect& entry) {
    // Counted before the caller writes. Whoever else holds the entry sees the new values as well.
    effectChanged(*entry);
    return const_cast<EffectInstance&>(*entry);
}

void ICombatObjectInstance::addEffect(const Effect* effect, std::int32_t stack) {
    if (!effect) return;
    // Each kind becomes an entry of its own under the same effect name. A stack of 0 becomes 1 in
    // the constructor.
    for (const std::string& kind : effect->getEffects()) {
        add(EffectInstance(effect->name, kind, effect->getValueAsNumber(kind),
                           effect->getValueAsString(kind), effect->getDuration(kind), stack,
                           effect->getCharges(kind)),
            effect->getStack(kind));
    }
}

void ICombatObjectInstance::add(EffectInstance added, std::int32_t maxStack) {
    const auto like = std::ranges::find_if(effects_, [&](const PieceEffect& entry) {
        // An entry that has run down to 0 isn't revived; the new one is put beside it. On a
        // building, a duration below 0 counts as lasting too.
        const bool lasts = isBuilding() ? entry->duration != 0 : entry->duration > 0;
        return lasts && entry->name == added.name && entry->effect == added.effect &&
               entry->stringValue == added.stringValue;
    });
    if (like == effects_.end()) {
        effectChanged(added);
        effects_.push_back(std::make_shared<EffectInstance>(std::move(added)));
        return;
    }
    EffectInstance& entry = own(*like);
    // Summed in 64 bits, so that large stacks can't overflow before the limit applies. A stack of
    // 2 plus 2 with a limit of 3 gives 3; durations of 1 and 4 give 4, not 5.
    const auto sum = std::int64_t(entry.stack) + added.stack;
    entry.stack = static_cast<std::int32_t>(std::min<std::int64_t>(sum, maxStack));
    entry.duration = std::max(entry.duration, added.duration);
    // The charges are those of the new effect, not a sum.
    entry.charges = added.charges;
}

void ICombatObjectInstance::removeEffects(
    const std::function<bool(const EffectInstance&)>& condition) {
    std::erase_if(effects_, [&](const PieceEffect& entry) {
        const bool isRemoved = condition(*entry);
        // Counted while the entry still exists, since its kind decides whether others feel the
        // loss.
        if (isRemoved) effectChanged(*entry);
        return isRemoved;
    });
}

void ICombatObjectInstance::decrementEffectStack(const Effect& effect) {
    // Lowers every kind of the effect first and removes afterwards, because erasing inside this
    // loop would invalidate it.
    for (const PieceEffect& entry : effects_) {
        if (entry->name == effect.name) --own(entry).stack;
    }
    removeEffects(
        [&](const EffectInstance& entry) { return entry.name == effect.name && entry.stack <= 0; });
}

void ICombatObjectInstance::decrementEffects() {
    for (const PieceEffect& entry : effects_) --own(entry).duration;
    // An entry at 0 is no longer live but stays for one more call: a duration of 2 goes to 1, then
    // to 0, and at -1 the entry is gone.
    removeEffects([](const EffectInstance& entry) { return entry.duration < 0; });
}

// Takes the entry by value, since a reference into effects_ would change under the erasing. It is
// found by identity, so a similar entry stays.
void ICombatObjectInstance::decrementStack(PieceEffect entry) {
    if (--own(entry).stack <= 0) std::erase(effects_, entry);
}

void ICombatObjectInstance::setCharges(const PieceEffect& entry, std::int32_t charges) {
    // An entry set to 0 isn't removed here.
    own(entry).charges = charges;
}

void ICombatObjectInstance::removeEffectInstance(PieceEffect entry) {
    // Those who still hold the entry can see from the stack of 0 that it is no longer live.
    own(entry).stack = 0;
    std::erase(effects_, entry);
}

PieceEffects ICombatObjectInstance::clearEffect(std::string_view effectName) {
    PieceEffects removed;
    for (const PieceEffect& entry : effects_) {
        // Collected before the removal, the last entry first, and with stacks and durations
        // untouched. Entries that are no longer live are included.
        if (entry->name == effectName) removed.insert(removed.begin(), entry);
    }
    removeEffects([&](const EffectInstance& entry) { return entry.name == effectName; });
    return removed;
}

void ICombatObjectInstance::clearEffects() {
    removeEffects([](const EffectInstance&) { return true; });
}

PieceEffects ICombatObjectInstance::getAllEffectInstances() const {
    PieceEffects live;
    for (const PieceEffect& entry : effects_) {
        if (entry->isLive()) live.push_back(entry);
    }
    return live;
}

PieceEffects ICombatObjectInstance::getAllEffectInstancesWithCharges() const {
    PieceEffects live = getAllEffectInstances();
    // Charges of 0 or below mean no limit, so such entries have none to use up.
    std::erase_if(live, [](const PieceEffect& entry) { return entry->charges <= 0; });
    return live;
}

std::vector<std::string> ICombatObjectInstance::getAllEffects() const {
    std::vector<std::string> names;
    for (const PieceEffect& entry : effects_) {
        // An effect with several kinds has several entries, but its name is listed once, at the
        // place of its first live entry.
        if (entry->isLive() && std::ranges::find(names, entry->name) == names.end()) {
            names.push_back(entry->name);
        }
    }
    return names;
}

bool ICombatObjectInstance::hasEffectByName(std::string_view effectName) const {
    return std::ranges::any_of(effects_, [&](const PieceEffect& entry) {
        return entry->isLive() && entry->name == effectName;
    });
}

std::vector<EffectInstance> ICombatObjectInstance::getMatchingEffects(std::string_view kind) const {
    std::vector<EffectInstance> list;
    for (const PieceEffect& entry : effects_) {
        // Copies are returned, so callers may alter them without touching the piece or its counts.
        // They don't carry isNew over.
        if (entry->isLive() && entry->effect == kind) list.push_back(entry->clone());
    }
    return list;
}

}  // namespace quill
