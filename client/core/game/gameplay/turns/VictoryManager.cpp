/*
 * Registers VictoryManager with the injector. Its postConstruct does nothing, and checkForVictor
 * and finalized both throw std::logic_error instead of returning.
 */
#include "core/game/gameplay/turns/VictoryManager.h"

#include <stdexcept>

#include "framework/injector/ClassInfo.h"

namespace client {

INJECTABLE(VictoryManager)

void VictoryManager::postConstruct() {}

bool VictoryManager::checkForVictor() {
    throw std::logic_error("not built yet: VictoryManager::checkForVictor");
}

bool VictoryManager::finalized() const {
    throw std::logic_error("not built yet: VictoryManager::finalized");
}

}  // namespace client
