#pragma once

#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// A piece that walks.
class UnitInstance : public ICombatObjectInstance {
public:
    bool isBuilding() const override { return false; }
    std::int32_t facing() const override { return facing_; }
    void setFacing(std::int32_t facing) override { facing_ = facing; }

protected:
    Piece copy() const override { return std::make_shared<UnitInstance>(*this); }
    void fields(Fields& field) override {
        ICombatObjectInstance::fields(field);
        field("facing", facing_);
    }

private:
    std::int32_t facing_ = 0;
};

}  // namespace quill
