#pragma once

#include "base/ServerLoaded.h"

namespace quill {

/// The definition of an effect: one row of the content table "Effect", a name for one or more
/// kinds. The rules ask a piece for kinds ("armor", "dot"), cards and icons name effects.
class Effect : public ServerLoaded {
public:
    /// What it does in one of its kinds.
    struct Kind {
        /// Without one, the effect does nothing to pieces that it reaches from elsewhere.
        bool hasValue() const { return !text.empty() && text != "0"; }

        std::string name;
        std::string text;
        double number = 0;  // not-a-number when the text is none
        std::int32_t duration = 0;
        std::int32_t stack = 0;     // how often it may add up on one piece
        std::int32_t charges = -1;  // uses before it is spent; 0 or below: no limit
    };

    void load(const json::object& row) override;

    const std::vector<std::string>& getEffects() const { return kindNames_; }
    const std::vector<std::string>& getValues() const { return values_; }
    /// Whether pieces that have it give something to others.
    bool hasAura() const { return hasAura_; }
    /// Null when the effect isn't of that kind. One that is listed twice has its first values.
    const Kind* find(std::string_view kind) const;
    // The same by single values, which always have an answer.
    double getValueAsNumber(std::string_view kind) const { return get(kind).number; }
    const std::string& getValueAsString(std::string_view kind) const { return get(kind).text; }
    std::int32_t getDuration(std::string_view kind) const { return get(kind).duration; }
    std::int32_t getStack(std::string_view kind) const { return get(kind).stack; }
    std::int32_t getCharges(std::string_view kind) const { return get(kind).charges; }

    std::string name;
    std::int32_t priority = 0;
    std::string icon;
    bool expireTurnEndForTarget = false;

protected:
    void fields(Fields& field) override;

private:
    const Kind& get(std::string_view kind) const;

    std::vector<std::string> kindNames_;
    // By the place of the kind; they may be shorter.
    std::vector<std::string> values_;
    std::vector<std::int32_t> durations_;
    std::vector<std::int32_t> stacks_;
    std::vector<std::int32_t> charges_;
    std::vector<Kind> kinds_;
    bool hasAura_ = false;
};

}  // namespace quill
