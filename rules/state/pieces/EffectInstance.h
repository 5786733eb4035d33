#pragma once

#include "base/ServerLoaded.h"

namespace quill {

/// One kind of an effect as it lies on a piece. It is live, and counts, while its duration and its
/// stack are above 0.
class EffectInstance : public ServerLoaded {
public:
    /// A duration or a stack of 0 becomes 1.
    explicit EffectInstance(std::string effectName = {}, std::string kind = {}, double number = 0,
                            std::string text = {}, std::int32_t turns = 0, std::int32_t times = 0,
                            std::int32_t uses = 0);

    void load(const json::object& data) override;

    bool isLive() const { return duration > 0 && stack > 0; }
    /// Whether other pieces feel it.
    bool isAura() const { return isAuraKind(effect); }
    static bool isAuraKind(std::string_view kind) { return kind.starts_with("aura_"); }
    double totalValue() const { return duration > 0 ? value * stack : 0; }
    double multiValue() const { return duration > 0 ? power(value, stack) : 1; }
    static double power(double value, std::int32_t stack);
    EffectInstance clone() const;

    double value;  // not-a-number when the value is a text
    std::string stringValue;
    std::string name;    // of the definition
    std::string effect;  // the kind
    std::int32_t duration;
    std::int32_t stack;
    std::int32_t charges;
    bool isNew = false;

protected:
    void fields(Fields& field) override;
};

}  // namespace quill
