#include "rules/state/pieces/EffectInstance.h"

#include <cmath>

#include "platform/data/Json.h"

namespace quill {

EffectInstance::EffectInstance(std::string effectName, std::string kind, double number,
                               std::string text, std::int32_t turns, std::int32_t times,
                               std::int32_t uses)
    : value(number),
      stringValue(std::move(text)),
      name(std::move(effectName)),
      effect(std::move(kind)),
      duration(turns == 0 ? 1 : turns),
      stack(times == 0 ? 1 : times),
      charges(uses) {}

void EffectInstance::fields(Fields& field) {
    // JSON has no not-a-number, but a text that is none reads back as one.
    json::value plain = std::isnan(value) ? json::value("NaN") : json::value(value);
    field("value", plain);
    value = toReal(plain);
    field("stringValue", stringValue);
    field("name", name);
    field("effect", effect);
    field("duration", duration);
    field("stack", stack);
    field("charges", charges);
    field("isNew", isNew);
}

void EffectInstance::load(const json::object& data) {
    ServerLoaded::load(data);
    if (!data.contains("stringValue")) stringValue = toPlainText(platform::member(data, "value"));
}

double EffectInstance::power(double value, std::int32_t stack) {
    // By hand, since std::pow may differ in the last bit from one machine to the next.
    double power = 1;
    double factor = value;
    for (std::uint32_t rest = std::abs(static_cast<std::int64_t>(stack)); rest; rest /= 2) {
        if (rest % 2) power *= factor;
        factor *= factor;
    }
    return stack < 0 ? 1 / power : power;
}

EffectInstance EffectInstance::clone() const {
    return EffectInstance(name, effect, value, stringValue, duration, stack, charges);
}

}  // namespace quill
