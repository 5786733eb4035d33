#pragma once

#include "rules/state/content/CMSTableModel.h"
#include "rules/state/pieces/Effect.h"

namespace quill {

/// The effect definitions of every content version.
class EffectsModel : public CMSTableModel<Effect> {
public:
    void postConstruct();

protected:
    std::string_view key() const override { return "Effect"; }
};

}  // namespace quill
