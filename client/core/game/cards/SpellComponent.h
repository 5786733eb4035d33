#pragma once

#include <memory>

#include "framework/util/ServerLoaded.h"

namespace client {

struct SpellComponentTargetData;

/// One step of what a card does: a row of the content table "SpellComponent".
class SpellComponent : public ServerLoaded {
public:
    /// The first value; empty when there is none.
    const std::string& getValue() const;
    bool hasModifier(std::string_view modifier) const;
    /// A copy that works out its targets anew.
    std::shared_ptr<SpellComponent> clone() const;

    std::string name;
    std::string handler;  // the class that carries it out
    std::string targets;
    std::string area;
    std::string command;
    std::string v2TargetOptions;
    std::vector<std::string> values;
    std::vector<std::string> modifiers;

    /// Worked out once by the targeting rules, and kept here for them.
    mutable std::shared_ptr<const SpellComponentTargetData> targetCacheData;

protected:
    void fields(Fields& field) override;
};

}  // namespace client
