#pragma once

#include "rules/content/CMSTableModel.h"
#include "rules/effects/Effect.h"

namespace quill {

/// The effect definitions of every content version.
class EffectsModel : public CMSTableModel<Effect> {
public:
    void postConstruct();

protected:
    std::string_view key() const override { return "Effect"; }
};

}  // namespace quill
