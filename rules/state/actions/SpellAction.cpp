/*
 * Builds the action of a card and moves it through JSON. A card from the hand lends its id and
 * ordinal; on loading, the ordinal is replaced by one that leads to a search by id or name.
 */
#include "rules/state/actions/SpellAction.h"

#include "platform/data/Json.h"

namespace quill {

// The server's copy is made from the member `target`, as `aim` has been moved from by then. This
// relies on `target` being declared first.
SpellAction::SpellAction(std::string player, std::string card, std::string aim,
                         const HandCard& handCard)
    : IAction(std::move(player)),
      spell(std::move(card)),
      target(std::move(aim)),
      serverTargetString(target),
      localSpell_(handCard) {
    if (!handCard) return;
    localOrdinal = handCard->ordinal;
    cardId = handCard->id;
}

void SpellAction::fields(Fields& field) {
    IAction::fields(field);
    field("spell", spell);
    field("target", target);
    field("serverTargetString", serverTargetString);
    // Only a temporary copy, so `load` has to fill `spellData` itself.
    json::object decided = spellData.save();
    field("spellData", decided);
    field("localOrdinal", localOrdinal);
    field("subAction", isSubAction);
    field("cardId", cardId);
}

void SpellAction::load(const json::object& data) {
    IAction::load(data);
    if (const auto* decided = platform::member(data, "spellData").if_object()) {
        spellData.load(*decided);
    }
    // The hands of two clients count differently: the card is found by its id or its name.
    localOrdinal = -9999999;
}

}  // namespace quill
