/*
 * Casts queued cards strictly one after another. executeAndRelease takes a card off the group,
 * cast sends it as ActionEvent::DO and waits, and onEnded resumes the chain when that same action
 * is reported complete or skipped. underWay_ joins the halves: it maps an action to the callback
 * that ends its wait.
 */
#include "core/game/gameplay/spells/automatic/ActivateEventSpells.h"

#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/gameplay/map_objects/ICombatObjectInstance.h"
#include "core/game/match/MatchEvent.h"
#include "framework/injector/Injector.h"

namespace client {

INJECTABLE(ActivateEventSpells)

void ActivateEventSpells::postConstruct() {
    listen(ActionEvent::DISPLAY_COMPLETE, &ActivateEventSpells::onEnded);
    listen(ActionEvent::DISPLAY_SKIPPED, &ActivateEventSpells::onEnded);
    listen(MatchEvent::RESET, &ActivateEventSpells::forget);
}

CastGroup ActivateEventSpells::getGroup() {
    return injector_.instantiate<EventSpellsActivateGroup>();
}

Chain<> ActivateEventSpells::executeAndRelease(CastGroup group,
                                               bool checkCasterExistenceBetweenCasts) {
    while (!group->list.empty()) {
        const auto card = group->list.front();
        // Taken off before the wait, so the loop also meets cards added to the group meanwhile.
        group->list.pop_front();
        const Piece& caster = card->originalSource;
        // The card of a dead caster is dropped, with a short pause in place of the cast.
        if (checkCasterExistenceBetweenCasts && caster && caster->isDead()) {
            co_await Pause{0.01};
        } else {
            co_await cast(card);
        }
    }
}

Chain<> ActivateEventSpells::cast(Action card) {
    co_await answered([&](Done done) {
        // Stored before sending, since the card may end within send and onEnded must find the
        // entry.
        underWay_[card] = std::move(done);
        send(ActionEvent::DO, card);
    });
}

void ActivateEventSpells::onEnded(const Action& action) {
    // The entry leaves the map before its callback runs, which may itself cast the next card.
    // Actions cast elsewhere have no entry and pass by.
    if (const auto ended = underWay_.extract(action)) ended.mapped()();
}

// The map is already empty while the old callbacks are destroyed; they are not called.
void ActivateEventSpells::forget() { std::exchange(underWay_, {}).clear(); }

}  // namespace client
