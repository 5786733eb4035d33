/*
 * Has verifyFromEvt called on CMSVersionEvent::LOADED, from postConstruct onwards.
 */
#include "core/game/gameplay/effects/EffectsModel.h"

namespace client {

INJECTABLE(EffectsModel)

void EffectsModel::postConstruct() {
    listen(CMSVersionEvent::LOADED, &EffectsModel::verifyFromEvt);
}

}  // namespace client
