#include "rules/state/pieces/UnitModel.h"

namespace quill {

INJECTABLE(UnitModel)

void UnitModel::postConstruct() { listen(CMSVersionEvent::LOADED, &UnitModel::verifyFromEvt); }

}  // namespace quill
