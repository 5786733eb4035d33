#pragma once

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/spells/automatic/EventSpellsActivateGroup.h"
#include "framework/util/Chain.h"

namespace client {

/// Casts groups of cards by itself, one card after the other, one group after the other.
class ActivateEventSpells : public BusListener {
public:
    CastGroup getGroup();
    Chain<> executeAndRelease(CastGroup group, bool checkCasterExistenceBetweenCasts = false);
};

}  // namespace client
