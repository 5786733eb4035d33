#pragma once

#include "core/cms/CMSTableModel.h"
#include "core/game/gameplay/map_objects/Unit.h"

namespace client {

/// The unit definitions of every content version.
class UnitModel : public CMSTableModel<Unit> {
public:
    void postConstruct();

protected:
    std::string_view key() const override { return "Unit"; }
    void verify(std::string_view version) override { build(version); }
};

}  // namespace client
