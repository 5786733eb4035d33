/*
 * Hands one JSON object to two models, which read from it when LOAD_SUPPORT_CONTEXT arrives and
 * write to it in save().
 */
#include "rules/play/orders/LoadSupportContext.h"

#include "platform/data/Json.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/ModifySpellModel.h"

namespace quill {

INJECTABLE(LoadSupportContext)

void LoadSupportContext::postConstruct() {
    listen(LOAD_SUPPORT_CONTEXT, &LoadSupportContext::restore);
}

void LoadSupportContext::restore(const json::object& context) {
    actions_->loadFromContext(context);
    cards_->loadFromContext(context);
}

json::object LoadSupportContext::save() const {
    // Both models write into this same object, so their keys must differ.
    json::object context;
    actions_->saveToContext(context);
    cards_->saveToContext(context);
    return context;
}

}  // namespace quill
