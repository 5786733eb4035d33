#pragma once

#include "rules/content/CMSTableModel.h"
#include "rules/pieces/Building.h"

namespace quill {

/// The building definitions of every content version.
class BuildingModel : public CMSTableModel<Building> {
public:
    void postConstruct();

protected:
    std::string_view key() const override { return "Building"; }
};

}  // namespace quill
