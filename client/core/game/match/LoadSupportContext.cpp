/*
 * Saves and restores what the pending actions and the changed cards need beyond the match state.
 */
#include "core/game/match/LoadSupportContext.h"

#include "core/game/gameplay/actions/CombatActionModel.h"
#include "core/game/gameplay/spells/ModifySpellModel.h"
#include "core/game/match/MatchEvent.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(LoadSupportContext)

void LoadSupportContext::postConstruct() {
    listen(LOAD_SUPPORT_CONTEXT, &LoadSupportContext::restore);
}

// Both models get the whole context and pick out their own part.
void LoadSupportContext::restore(const json::object& context) {
    actions_->loadFromContext(context);
    cards_->loadFromContext(context);
}

// Counterpart of restore. Both models write into the same object, so their keys must differ.
json::object LoadSupportContext::save() const {
    json::object context;
    actions_->saveToContext(context);
    cards_->saveToContext(context);
    return context;
}

}  // namespace client
