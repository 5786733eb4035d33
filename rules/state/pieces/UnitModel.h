#pragma once

#include "rules/state/content/CMSTableModel.h"
#include "rules/state/pieces/Unit.h"

namespace quill {

/// The unit definitions of every content version.
class UnitModel : public CMSTableModel<Unit> {
public:
    void postConstruct();

protected:
    std::string_view key() const override { return "Unit"; }
    void verify(std::string_view version) override { build(version); }
};

}  // namespace quill
