/*
 * Registers the effect table and ties its verifyFromEvt to CMSVersionEvent::LOADED.
 */
#include "rules/state/pieces/EffectsModel.h"

namespace quill {

INJECTABLE(EffectsModel)

void EffectsModel::postConstruct() {
    listen(CMSVersionEvent::LOADED, &EffectsModel::verifyFromEvt);
}

}  // namespace quill
