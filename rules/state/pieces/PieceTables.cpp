#include "rules/state/pieces/BuildingModel.h"
#include "rules/state/pieces/EffectsModel.h"
#include "rules/state/pieces/UnitModel.h"

namespace quill {

INJECTABLE(BuildingModel)
INJECTABLE(EffectsModel)
INJECTABLE(UnitModel)

void BuildingModel::postConstruct() {
    listen(CMSVersionEvent::LOADED, &BuildingModel::verifyFromEvt);
}

void EffectsModel::postConstruct() {
    listen(CMSVersionEvent::LOADED, &EffectsModel::verifyFromEvt);
}

void UnitModel::postConstruct() { listen(CMSVersionEvent::LOADED, &UnitModel::verifyFromEvt); }

}  // namespace quill
