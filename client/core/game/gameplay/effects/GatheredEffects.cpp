/*
 * Collects effects as entries of definition, kind, value, text and stack, and reduces them to one
 * number or a list of texts. The add methods fill entries_, capStacks and sort change it in place,
 * and sum, product and texts only read it. The kind given at construction filters what comes in;
 * an empty one lets all kinds through. The order of calls matters: capStacks serves entries in
 * their present order, so sorting first lets the highest priorities keep their stacks.
 */
#include "core/game/gameplay/effects/GatheredEffects.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/game/gameplay/effects/EffectsModel.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"

namespace client {

GatheredEffects::GatheredEffects(EffectsModel& definitions, std::string_view version,
                                 std::string_view kind)
    : definitions_(definitions), version_(version), kind_(kind) {}

void GatheredEffects::addOwn(const ICombatObjectInstance& piece, std::int32_t minDuration) {
    for (const PieceEffect& own : piece.getRawEffects()) {
        // Without a kind isLive() alone decides and minDuration isn't looked at. With one, a
        // duration equal to minDuration still counts.
        const bool counts =
            kind_.empty() ? own->isLive() : own->effect == kind_ && own->duration >= minDuration;
        if (!counts || own->stack <= 0) continue;
        // Value and text are the piece's own here, while addKind takes them from the definition.
        entries_.push_back({definitions_.get(own->name, version_), own->effect, own->value,
                            own->stringValue, own->stack});
    }
}

void GatheredEffects::add(const ReachingEffects& effects) {
    for (const auto& [effect, times] : effects) add(effect, times);
}

void GatheredEffects::add(const Effect* effect, std::int32_t times) {
    if (!effect) return;
    // With a kind set an effect gives one entry at most; without one it gives an entry for each of
    // its kinds.
    if (!kind_.empty()) {
        if (effect->hasValue(kind_)) addKind(*effect, kind_, times);
        return;
    }
    for (const std::string& kind : effect->getEffects()) addKind(*effect, kind, times);
}

void GatheredEffects::addKind(const Effect& effect, std::string_view kind, std::int32_t times) {
    entries_.push_back(
        {&effect, kind, effect.getValueAsNumber(kind), effect.getValueAsString(kind), times});
}

// Entries with the same definition and kind share one cap, and earlier ones are served first. With
// a cap of 3 and stacks of 2, 2 and 1, they become 2, 1 and 0. Entries without a definition have
// no cap. Emptied entries stay in the list.
void GatheredEffects::capStacks() {
    for (auto entry = entries_.begin(); entry != entries_.end(); ++entry) {
        if (!entry->definition) continue;
        std::int32_t free = entry->definition->getStack(entry->kind);
        for (auto earlier = entries_.begin(); earlier != entry; ++earlier) {
            const bool isSame =
                earlier->definition == entry->definition && earlier->kind == entry->kind;
            if (isSame) free -= earlier->stack;
        }
        entry->stack = std::min(entry->stack, free);
    }
}

// Highest priority first, then highest value; equal entries keep the order they were added in.
// Not-a-number counts as the lowest value, because comparing it directly would break the strict
// order that sorting needs.
void GatheredEffects::sort() {
    const auto order = [](const Entry& entry) {
        const double value =
            std::isnan(entry.value) ? -std::numeric_limits<double>::infinity() : entry.value;
        return std::pair(entry.definition ? entry.definition->priority : 0, value);
    };
    std::ranges::stable_sort(entries_, std::greater(), order);
}

double GatheredEffects::sum() const {
    double sum = 0;
    for (const Entry& entry : entries_) {
        // What the caps took away counts as nothing, also when it is not-a-number.
        if (entry.stack > 0) sum += entry.value * entry.stack;
    }
    return sum;
}

// Starts from 1, so that no entries leave a multiplied number as it was.
double GatheredEffects::product() const {
    double product = 1;
    for (const Entry& entry : entries_) product *= EffectInstance::power(entry.value, entry.stack);
    return product;
}

std::vector<std::string> GatheredEffects::texts() const {
    std::vector<std::string> texts;
    // Each text is repeated once per stack. The count becomes unsigned, so a stack must not be
    // negative here; 0 adds nothing.
    for (const Entry& entry : entries_)
        texts.insert(texts.end(), entry.stack, std::string(entry.text));
    return texts;
}

}  // namespace client
