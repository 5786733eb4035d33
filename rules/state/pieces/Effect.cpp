/*
 * Turns the parallel lists of an effect's row into one Kind record per listed kind, so that
 * lookups needn't match places again. load() reads the lists and then builds the records; find()
 * searches these by name, and get() puts a neutral record in place of a missing one.
 */
#include "rules/state/pieces/Effect.h"

#include <algorithm>

#include "platform/data/Numbers.h"
#include "rules/state/pieces/EffectInstance.h"

namespace quill {

void Effect::fields(Fields& field) {
    field("name", name);
    field("priority", priority);
    field("icon", icon);
    field("expireTurnEndForTarget", expireTurnEndForTarget);
    field("effect", kindNames_);
    field("value", values_);
    field("duration", durations_);
    field("stack", stacks_);
    field("charges", charges_);
}

namespace {

template <class Value>
Value at(const std::vector<Value>& list, std::size_t place, Value otherwise) {
    return place < list.size() ? list[place] : otherwise;
}

}  // namespace

void Effect::load(const json::object& row) {
    ServerLoaded::load(row);
    kinds_.clear();
    for (std::size_t i = 0; i < kindNames_.size(); ++i) {
        const std::string text = at(values_, i, std::string());
        // Durations and stacks are raised to at least 1, while missing charges become -1. With the
        // kinds "armor" and "dot", the single value "2" and the single duration 0, "armor" gets 2
        // for 1 turn and "dot" an empty text, also for 1 turn.
        kinds_.push_back({kindNames_[i], text, platform::toNumber(text),
                          std::max(1, at(durations_, i, 1)), std::max(1, at(stacks_, i, 1)),
                          at(charges_, i, -1)});
    }
    hasAura_ = std::ranges::any_of(kindNames_, EffectInstance::isAuraKind);
}

// The pointer leads into kinds_, so it holds until the next load().
const Effect::Kind* Effect::find(std::string_view kind) const {
    const auto found = std::ranges::find(kinds_, kind, &Kind::name);
    return found == kinds_.end() ? nullptr : &*found;
}

const Effect::Kind& Effect::get(std::string_view kind) const {
    // Static, since a reference to it is returned. An absent kind thus answers with number,
    // duration and stack 0 and with charges -1.
    static const Kind NONE;
    const Kind* found = find(kind);
    return found ? *found : NONE;
}

}  // namespace quill
