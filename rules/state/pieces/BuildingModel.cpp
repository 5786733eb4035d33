/*
 * Registers the building table and ties its verifyFromEvt to CMSVersionEvent::LOADED.
 */
#include "rules/state/pieces/BuildingModel.h"

namespace quill {

INJECTABLE(BuildingModel)

void BuildingModel::postConstruct() {
    listen(CMSVersionEvent::LOADED, &BuildingModel::verifyFromEvt);
}

}  // namespace quill
