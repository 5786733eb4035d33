#pragma once

#include "rules/state/content/CMSTableModel.h"
#include "rules/state/pieces/Building.h"

namespace quill {

/// The building definitions of every content version.
class BuildingModel : public CMSTableModel<Building, "Building"> {
public:
    void postConstruct();
};

}  // namespace quill
