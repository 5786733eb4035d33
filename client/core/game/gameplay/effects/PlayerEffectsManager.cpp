#include "core/game/gameplay/effects/PlayerEffectsManager.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(PlayerEffectsManager)

void PlayerEffectsManager::add(std::string_view, std::string_view) {
    throw std::logic_error("not built yet: PlayerEffectsManager::add");
}

}  // namespace client
