#pragma once

#include <memory>

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/ActionEnd.h"
#include "core/game/gameplay/actions/SpellAction.h"
#include "framework/util/Chain.h"

namespace client {

/// Casts a card, whoever plays it.
class SpellCaster : public BusListener {
public:
    Chain<ActionEnd> execute(std::shared_ptr<SpellAction> action);
};

}  // namespace client
