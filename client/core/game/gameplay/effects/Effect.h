#pragma once

#include "framework/remote/http/ServerLoaded.h"

namespace client {

/// The definition of an effect: one row of the content table "Effect", a name for one or more
/// kinds. The rules ask a piece for kinds ("armor", "dot"), cards and icons name effects.
class Effect : public ServerLoaded {
public:
    const std::vector<std::string>& getEffects() const { return kinds_; }
    const std::vector<std::string>& getValues() const { return values_; }
    // A kind that is listed twice answers from its first place.
    double getValueAsNumber(std::string_view kind) const;
    const std::string& getValueAsString(std::string_view kind) const;
    /// Whether the kind does anything: it is there, and neither empty nor "0".
    bool hasValue(std::string_view kind) const;
    std::int32_t getDuration(std::string_view kind) const;
    /// How often the kind may add up on one piece.
    std::int32_t getStack(std::string_view kind) const;
    /// Uses before it is spent; 0 or below: no limit.
    std::int32_t getCharges(std::string_view kind) const;

    std::string name;
    std::int32_t priority = 0;
    std::string icon;
    bool expireTurnEndForTarget = false;

protected:
    void fields(Fields& field) override;

private:
    std::vector<std::string> kinds_;
    // By the place of the kind; they may be shorter.
    std::vector<std::string> values_;
    std::vector<std::int32_t> durations_;
    std::vector<std::int32_t> stacks_;
    std::vector<std::int32_t> charges_;
};

}  // namespace client
