#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "controller/bus/BusListener.h"
#include "core/game/gameplay/actions/IAction.h"
#include "core/game/gameplay/spells/PlayerSpell.h"
#include "framework/util/Chain.h"

namespace client {

/// Puts cards into a hand.
class DrawCards : public BusListener {
public:
    /// The cards named, then up to `count` from the top of the deck.
    Chain<> draw(std::string owner, Action source, std::int32_t count,
                 std::vector<std::string> cards = {}, PlayerSpell::Mods mods = {});
};

}  // namespace client
