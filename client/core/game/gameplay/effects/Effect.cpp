/*
 * Answers for one kind of an effect by finding its place among the kinds and reading the same
 * place in a parallel list. A kind that isn't there, or a list that is too short, yields a default
 * and no error. The defaults differ: empty text for values, 0 or 1 for durations and stacks, -1
 * for charges.
 */
#include "core/game/gameplay/effects/Effect.h"

#include <algorithm>

#include "platform/data/Numbers.h"

namespace client {

void Effect::fields(Fields& field) {
    field("name", name);
    field("priority", priority);
    field("icon", icon);
    field("expireTurnEndForTarget", expireTurnEndForTarget);
    field("effect", kinds_);
    field("value", values_);
    field("duration", durations_);
    field("stack", stacks_);
    field("charges", charges_);
}

namespace {

// As an unsigned number this is the largest there is, so the bounds checks below reject it without
// a case of their own.
constexpr std::size_t NOWHERE = -1;

std::size_t placeOf(std::string_view kind, const std::vector<std::string>& kinds) {
    const auto found = std::ranges::find(kinds, kind);
    return found == kinds.end() ? NOWHERE : found - kinds.begin();
}

template <class Value>
Value entry(const std::vector<Value>& list, std::size_t place, Value otherwise) {
    return place < list.size() ? list[place] : otherwise;
}

std::int32_t atLeastOne(const std::vector<std::int32_t>& list, std::size_t place) {
    // With durations {0, 3}, the first kind lasts 1, the second 3 and a third, beyond the list, 1;
    // an unknown kind gives 0.
    return place == NOWHERE ? 0 : std::max(1, entry(list, place, 1));
}

}  // namespace

double Effect::getValueAsNumber(std::string_view kind) const {
    return platform::toNumber(getValueAsString(kind));
}

const std::string& Effect::getValueAsString(std::string_view kind) const {
    // Static, because a reference to it is returned and must outlive the call.
    static const std::string NONE;
    const std::size_t place = placeOf(kind, kinds_);
    return place < values_.size() ? values_[place] : NONE;
}

bool Effect::hasValue(std::string_view kind) const {
    const std::string& value = getValueAsString(kind);
    // The comparison is by text, so "0.0" counts as a value.
    return !value.empty() && value != "0";
}

std::int32_t Effect::getDuration(std::string_view kind) const {
    return atLeastOne(durations_, placeOf(kind, kinds_));
}

std::int32_t Effect::getStack(std::string_view kind) const {
    return atLeastOne(stacks_, placeOf(kind, kinds_));
}

std::int32_t Effect::getCharges(std::string_view kind) const {
    return entry(charges_, placeOf(kind, kinds_), -1);
}

}  // namespace client
