#pragma once

#include <memory>

#include "base/ServerLoaded.h"
#include "rules/state/cards/SpellComponentTargetData.h"

namespace quill {

/// One step of what a card does: a row of the content table "SpellComponent".
class SpellComponent : public ServerLoaded {
public:
    void load(const json::object& row) override;

    /// The first value; empty when there is none.
    const std::string& getValue() const;
    bool hasModifier(std::string_view modifier) const;
    std::shared_ptr<SpellComponent> clone() const {
        return std::make_shared<SpellComponent>(*this);
    }

    std::string name;
    std::string handler;  // the class that carries it out
    std::string targets;
    std::string area;
    std::string command;
    std::string v2TargetOptions;
    std::vector<std::string> values;
    std::vector<std::string> modifiers;

    /// What `targets`, `area` and `v2TargetOptions` say, without the tiles.
    SpellComponentTargetData targetCacheData;

protected:
    void fields(Fields& field) override;
};

}  // namespace quill
