/*
 * Ties CMSVersionEvent::LOADED to the inherited verifyFromEvt as soon as postConstruct runs.
 */
#include "core/game/gameplay/map_objects/UnitModel.h"

namespace client {

INJECTABLE(UnitModel)

void UnitModel::postConstruct() { listen(CMSVersionEvent::LOADED, &UnitModel::verifyFromEvt); }

}  // namespace client
