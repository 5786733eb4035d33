#pragma once

#include "core/cms/CMSTableModel.h"
#include "core/game/gameplay/map_objects/Building.h"

namespace client {

/// The building definitions of every content version.
class BuildingModel : public CMSTableModel<Building> {
public:
    void postConstruct();

protected:
    std::string_view key() const override { return "Building"; }
};

}  // namespace client
