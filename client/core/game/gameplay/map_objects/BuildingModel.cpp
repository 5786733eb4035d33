/*
 * Has verifyFromEvt called on CMSVersionEvent::LOADED, once postConstruct has run.
 */
#include "core/game/gameplay/map_objects/BuildingModel.h"

namespace client {

INJECTABLE(BuildingModel)

void BuildingModel::postConstruct() {
    listen(CMSVersionEvent::LOADED, &BuildingModel::verifyFromEvt);
}

}  // namespace client
