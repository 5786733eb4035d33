#pragma once

#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// A piece that stays where it was built. It always faces toward higher x, whoever owns it.
class BuildingInstance : public ICombatObjectInstance {
public:
    bool isBuilding() const override { return true; }
    std::int32_t facing() const override { return 1; }
    void setFacing(std::int32_t) override {}

protected:
    Piece copy() const override { return std::make_shared<BuildingInstance>(*this); }
    void fields(Fields& field) override {
        ICombatObjectInstance::fields(field);
        field("upgrade", upgrade_);
    }

private:
    std::int32_t upgrade_ = 0;  // carried for the server; no rule asks
};

}  // namespace quill
