/*
 * Runs the rules of a match on its own clock. Orders come in through play and endTurn, which seat
 * the player, send the action as an event and then let settle run the time until nothing waits.
 * load, show and goBack replace the whole match state, so references taken from the old one
 * shouldn't be kept.
 */
#include "rules/play/HeadlessMatch.h"

#include "rules/play/StartRules.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/orders/ActionsValidation.h"
#include "rules/play/orders/LoadSupportContext.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/content/CMSModel.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchDataSet.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/Seat.h"

namespace quill {

namespace {

constexpr const char* NO_TARGET = "16.5,12.5";  // the board's centre
constexpr std::size_t LONGEST_TARGET = 40;      // the id of a piece, or a tile

}  // namespace

HeadlessMatch::HeadlessMatch(const std::string& version, std::shared_ptr<const Content> content,
                             const std::function<void(Injector&)>& furnish) {
    // Clock, tweener and random are mapped first, so that the rules share the ones settle works
    // with. startRules comes last, when the content and whatever furnish maps are in place.
    injector.mapInstance(clock);
    injector.mapInstance(tweener);
    injector.mapInstance(random);
    get<CMSModel>().set(version, std::move(content));
    if (furnish) furnish(injector);
    startRules(injector);
}

HeadlessMatch::~HeadlessMatch() = default;

void HeadlessMatch::load(const json::object& record, const json::object& state,
                         std::shared_ptr<const json::object> support) {
    get<ChangeCombatObjects>().loadNewMatch(MatchDataSet::read(record, state, std::move(support)));
}

void HeadlessMatch::show(std::shared_ptr<Match> record, std::shared_ptr<MatchData> state,
                         std::shared_ptr<const json::object> support) {
    get<ChangeCombatObjects>().loadNewMatch(
        {std::move(record), std::move(state), std::move(support)});
}

HeadlessMatch::Moment HeadlessMatch::remember() {
    // Record and state are copied, so that playing on doesn't change the moment.
    return {std::make_shared<const Match>(*match().current()), state().clone(),
            std::make_shared<const json::object>(get<LoadSupportContext>().save())};
}

void HeadlessMatch::goBack(const Moment& moment) {
    // Copied once more, so that one moment can be returned to any number of times.
    show(std::make_shared<Match>(*moment.record), moment.state->clone(), moment.support);
}

void HeadlessMatch::begin(const json::object& chance) {
    state().v2BeginGameRequired = false;
    // Stored under the number before the current turn, as endTurn does with the count it finds
    // before the turn changes. With a turnCount of 1 that is 0.
    state().loadChance(chance, state().turnCount - 1);
    get<TurnBegin>().execute(false);
    settle();
}

bool HeadlessMatch::play(const Action& action) {
    sit(action->owner);
    // isWish goes first, because it binds the card and the target that the validation then looks
    // at. It changes the action even if that is refused afterwards.
    if (!isWish(*action) || !get<ActionsValidation>().isValid(action)) return false;
    send(ActionEvent::DO, action);
    settle();
    return true;
}

bool HeadlessMatch::isWish(IAction& action) {
    auto* cast = dynamic_cast<SpellAction*>(&action);
    // Apart from casts, only an action with an acting piece or a surrender gets through.
    if (!cast) return actingPiece(action) || action.type() == "surrender";
    const PlayerSpells* hand = match().getPlayerSpells(cast->owner);
    if (!hand || cast->isSubAction) return false;
    cast->setLocalSpell(hand->findByCardId(cast->cardId));
    // What the cast decides, it decides here.
    cast->spellData = {.discard = cast->spellData.discard};
    // Of each discard only the id is taken from the player. The name comes from the hand, and
    // stays empty for a card that isn't there.
    for (SpellData::Discard& given : cast->spellData.discard) {
        const HandCard card = hand->findByCardId(given.id);
        given.name = card ? card->name : std::string();
    }
    const auto& info = get<SpellTargetStrategy>().getTargetInfo(cast->spell);
    // Such a spell needs no target, so whatever the player sent is replaced.
    if (info.type == SpellTargetInfo::TYPE_IMMEDIATE) cast->target = NO_TARGET;
    // Both boards follow the same one.
    cast->serverTargetString = cast->target;
    return cast->target.size() <= LONGEST_TARGET;
}

bool HeadlessMatch::endTurn(const std::string& player, const json::object& chance) {
    // A tie counts as an end too, since victor is empty only while nobody has won.
    if (player != match().currentTurn() || !victor().empty()) return false;
    // Must be in place before the action is sent, because the next turn begins while it is carried
    // out.
    state().loadChance(chance, state().turnCount);
    sit(player);
    const auto action = std::make_shared<EndTurnAction>();
    action->owner = player;
    send(ActionEvent::DO, Action(action));
    settle();
    return true;
}

const std::string& HeadlessMatch::victor() { return get<VictoryManager>().checkForVictor(); }

void HeadlessMatch::sit(const std::string& player) { get<Seat>().player = player; }

// Jumps from one due moment to the next without really waiting. It returns only when none is left,
// so something that keeps scheduling itself would hold it here.
void HeadlessMatch::settle() {
    while (const auto next = tweener.next()) tweener.advance(*next);
}

MatchData& HeadlessMatch::state() { return *match().matchData(); }

}  // namespace quill
