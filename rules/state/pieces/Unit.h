#pragma once

#include "rules/state/pieces/ICombatObject.h"

namespace quill {

/// The definition of a piece that walks.
class Unit : public ICombatObject {
public:
    void load(const json::object& row) override;

    const std::vector<std::string>& getCreatureTypeList() const { return creatureTypes_; }
    /// Every unit is of the type "any".
    bool hasCreatureType(std::string_view type) const;

    std::int32_t movement = 0;
    std::string creatureType;  // separated by commas
    std::string awaken;
    std::string monster_played;
    bool charge = false;
    std::int32_t drag = 0;
    std::string aura_graphic;
    std::int32_t graphic_attack_flyup = 0;  // milliseconds
    std::string graphic_foil;
    std::string sound_override;

protected:
    void fields(Fields& field) override;

private:
    std::vector<std::string> creatureTypes_;
};

}  // namespace quill
