/*
 * Casts the cards of a group in order, by sending an action for each and waiting until its display
 * is complete or skipped. The map of waiting callbacks links the two halves: cast() files one
 * under the action, and onEnded() takes it out and calls it, which lets the chain go on. The size
 * of that map also tells how deeply casts are nested, which the guard against endless casting
 * uses.
 */
#include "rules/play/triggers/ActivateEventSpells.h"

#include <algorithm>

#include "base/Injector.h"
#include "base/LoggedError.h"
#include "platform/tween/NextFrame.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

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
    // The list is read anew after each cast, so cards that join the group meanwhile are cast too.
    // The group is empty afterwards.
    while (!group->list.empty()) {
        const auto card = group->list.front();
        group->list.pop_front();
        const Piece& caster = card->originalSource;
        if (checkCasterExistenceBetweenCasts && caster && caster->isDead()) {
            co_await Pause{platform::NEXT_FRAME};
        } else {
            co_await cast(card);
        }
    }
}

Chain<> ActivateEventSpells::cast(std::shared_ptr<SpellAction> card) {
    if (isTooMuch(*card)) co_return;
    co_await answered([&](Done done) {
        // Filed before the action is sent, as the end may be reported while send() still runs.
        underWay_[card] = std::move(done);
        send(ActionEvent::DO, card);
    });
}

bool ActivateEventSpells::isTooMuch(const SpellAction& card) {
    constexpr std::size_t DEEPEST = 100;
    constexpr int MOST = 10'000;
    if (underWay_.empty()) castCount_ = 0;
    // At 100 nested casts the count jumps to 10,000, so this card is number 10,001 and is refused
    // with the one log entry. Later ones are refused silently until nothing is under way; max()
    // keeps the count from falling back and logging again.
    if (underWay_.size() >= DEEPEST) castCount_ = std::max(castCount_, MOST);
    if (++castCount_ <= MOST) return false;
    if (castCount_ == MOST + 1) {
        send(LOG_ERROR, {.message = "Cards cast each other for ever, one is " + card.spell});
    }
    return true;
}

void ActivateEventSpells::onEnded(const Action& action) {
    // The entry is out of the map before its callback runs, so the next card doesn't count the
    // ended one as under way.
    if (const auto ended = underWay_.extract(action)) ended.mapped()();
}

// The callbacks are dropped without being called. The member is already empty while they are
// destroyed.
void ActivateEventSpells::forget() { std::exchange(underWay_, {}).clear(); }

INJECTABLE(ExecuteSpellsFromList)

Chain<> ExecuteSpellsFromList::execute(std::string owner, Piece target,
                                       std::vector<std::string> cards, bool instantUpdate) {
    // The caster check stays off below, so a dead piece can still cast its last cards.
    if (cards.empty()) co_return;
    const CastGroup group = casts_->getGroup();
    group->instantUpdate = instantUpdate;
    group->addFromEffectList(owner, cards, target);
    co_await casts_->executeAndRelease(group);
}

}  // namespace quill
