/*
 * Collects the entries for one query and reduces them to a sum, a product or texts. Entries keep
 * the order in which they were added, and capStacks gives earlier ones the first claim on the
 * allowed stacks. The results read the stacks as they stand, so the caps must come before them.
 * Kind and texts are held as views, so their sources must outlive this object.
 */
#include "rules/play/effects/GatheredEffects.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "rules/state/match/MatchContent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

// The least duration applies to a named kind; for all kinds, isLive decides instead.
void GatheredEffects::addOwn(const ICombatObjectInstance& piece, std::int32_t minDuration) {
    for (const PieceEffect& own : piece.getRawEffects()) {
        const bool counts =
            kind_.empty() ? own->isLive() : own->effect == kind_ && own->duration >= minDuration;
        if (!counts || own->stack <= 0) continue;
        const Effect* definition = content_.effect(own->name);
        entries_.push_back({definition, definition ? definition->find(own->effect) : nullptr,
                            own->value, own->stringValue, own->stack});
    }
}

void GatheredEffects::add(const Effect& effect, std::int32_t times) {
    const auto addKind = [&](const Effect::Kind* kind) {
        entries_.push_back({&effect, kind, kind->number, kind->text, times});
    };
    if (kind_.empty()) {
        for (const std::string& kind : effect.getEffects()) addKind(effect.find(kind));
    } else if (const Effect::Kind* kind = effect.find(kind_); kind && kind->hasValue()) {
        addKind(kind);
    }
}

void GatheredEffects::capStacks() {
    for (auto entry = entries_.begin(); entry != entries_.end(); ++entry) {
        // An effect without a definition has no known limit and keeps its stacks. If the
        // definition exists but lacks the kind, nothing is free and the entry drops to 0.
        if (!entry->definition) continue;
        std::int32_t free = entry->kind ? entry->kind->stack : 0;
        for (auto earlier = entries_.begin(); entry->kind && earlier != entry; ++earlier) {
            // Earlier stacks are already cut here. With 3 allowed, entries of 2, 2 and 2 become 2,
            // 1 and 0.
            if (earlier->kind == entry->kind) free -= earlier->stack;
        }
        entry->stack = std::min(entry->stack, free);
    }
}

void GatheredEffects::sort() {
    const auto order = [](const Entry& entry) {
        // Not-a-number has no order and would break the sort, so it ranks as the lowest value
        // within its priority.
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

double GatheredEffects::product() const {
    double product = 1;
    for (const Entry& entry : entries_) product *= EffectInstance::power(entry.value, entry.stack);
    return product;
}

std::vector<std::string> GatheredEffects::texts() const {
    std::vector<std::string> texts;
    for (const Entry& entry : entries_)
        texts.insert(texts.end(), entry.stack, std::string(entry.text));
    return texts;
}

}  // namespace quill
