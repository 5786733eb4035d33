#pragma once

#include "rules/state/content/CMSTableModel.h"
#include "rules/state/pieces/Building.h"

namespace quill {

/// The building definitions of every content version.
class BuildingModel : public CMSTableModel<Building> {
public:
    void postConstruct();

protected:
    std::string_view key() const override { return "Building"; }
};

}  // namespace quill
