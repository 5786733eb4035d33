#pragma once

#include "rules/state/pieces/ICombatObject.h"

namespace quill {

/// The definition of a piece that stays where it was built. It acts once a turn and has neither
/// moves, flat armour nor healing, whatever its row says.
class Building : public ICombatObject {
public:
    void load(const json::object& row) override;

    bool isObstacle = false;

protected:
    void fields(Fields& field) override;
};

}  // namespace quill
