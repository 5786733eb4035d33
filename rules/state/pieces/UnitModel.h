#pragma once

#include "rules/state/content/CMSTableModel.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// The unit definitions of every content version.
class UnitModel : public CMSTableModel<Unit, "Unit"> {
public:
    void postConstruct();

protected:
    void verify(std::string_view version) override { build(version); }
};

}  // namespace quill
