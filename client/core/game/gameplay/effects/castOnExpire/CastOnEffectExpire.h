#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/spells/automatic/EventSpellsActivateGroup.h"
#include "framework/util/Chain.h"

namespace client {

/// Casts what effects and pieces do when a turn begins.
class CastOnEffectExpire : public BusListener {
public:
    Chain<ActionEnd> execute(Action action);
    CastGroup getPostDecrementCast();
    CastGroup getAwakenCast();
    /// `action` may be none: then the current player casts.
    CastGroup getCastOnAwaken(const CastGroup& awakening, const Action& action);
    Chain<> castSpellsGroup(CastGroup group);
};

}  // namespace client
