#pragma once

#include "core/cms/CMSTableModel.h"
#include "core/game/gameplay/effects/Effect.h"

namespace client {

/// The effect definitions of every content version.
class EffectsModel : public CMSTableModel<Effect> {
public:
    void postConstruct();

protected:
    std::string_view key() const override { return "Effect"; }
};

}  // namespace client
