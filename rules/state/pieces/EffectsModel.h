#pragma once

#include "rules/state/content/CMSTableModel.h"
#include "rules/state/pieces/Effect.h"

namespace quill {

/// The effect definitions of every content version.
class EffectsModel : public CMSTableModel<Effect, "Effect"> {
public:
    void postConstruct();
};

}  // namespace quill
