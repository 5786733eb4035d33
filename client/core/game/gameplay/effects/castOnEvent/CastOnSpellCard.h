#pragma once

#include <memory>

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/SpellAction.h"
#include "framework/util/Chain.h"

namespace client {

/// What playing a card sets off, before and after it.
class CastOnSpellCard : public BusListener {
public:
    Chain<> beforeCast(std::shared_ptr<SpellAction> action);
    Chain<> checkSpell(std::shared_ptr<SpellAction> action);
};

}  // namespace client
