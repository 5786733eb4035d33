/*
 * Turns events of matches, crafting and drafts into percentages of achievements and sends the new
 * totals. Most counts go through progress(), which adds to what the platform last reported:
 * whenKnown() runs the change at once while that answer is fresh, else keeps it in waiting_ until
 * onAnswer() comes. Damage is gathered by attack in damage_ and counted at the next turn.
 * onFactions() takes a shorter way, since it knows the total itself.
 */
#include "client/core/achievements/AchievementProgress.h"

#include <algorithm>
#include <utility>

#include "client/core/crafting/CraftingEvent.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/framework/identity/UserEvent.h"
#include "platform/tween/Clock.h"
#include "rules/play/combat/AttackEvent.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(AchievementProgress)

void AchievementProgress::postConstruct() {
    listen(ATTACK_DAMAGE_DEALT, &AchievementProgress::attackDamageDealt);
    listen(TurnEvent::NEW_TURN, &AchievementProgress::onTurn);
    listen(VictoryEvent::FINALIZED, &AchievementProgress::matchComplete);
    listen(FactionEvent::UPDATED, &AchievementProgress::onFactions);
    listen(CraftingEvent::CRAFTED, &AchievementProgress::onCrafted);
    listen(CraftingEvent::DISENCHANTED, &AchievementProgress::onDisenchanted);
    listen(UserEvent::CHANGED, &AchievementProgress::forget);
    listen(AchievementEvents::GET_ACHIEVES_RESPONSE, &AchievementProgress::onAnswer);
}

void AchievementProgress::forget() {
    // The percentages belong to the account before. With knownUntil_ at 0, the next change asks
    // the platform again.
    percents_.clear();
    knownUntil_ = 0;
}

// ---- What the platform knows ----

void AchievementProgress::progress(std::string id, double percent) {
    if (replay_->isReplay()) return;
    whenKnown([this, id = std::move(id), percent] { apply(id, percent); });
}

void AchievementProgress::apply(const std::string& id, double percent) {
    constexpr double ALL = 100;
    double& value = percents_[id];
    // What is complete sends no further updates, so callers may report the same achievement again
    // and again, and add more than is left.
    if (value >= ALL) return;
    value = std::min(ALL, value + percent);
    send(AchievementEvents::UPDATE_STATUS, AchievementStepsCountMap::createUpdateData(id, value));
}

void AchievementProgress::whenKnown(std::function<void()> change) {
    // The test for 0 is needed because the clock counts from the start of the client: at second 0
    // nothing is known, yet 0 <= 0 would hold.
    if (knownUntil_ > 0 && clock_->seconds() <= knownUntil_) return change();
    waiting_.push_back(std::move(change));
    // Changes that come while a question is open join waiting_ without asking again. The change is
    // queued before the question is sent, so even an immediate answer finds it.
    if (!std::exchange(isAsking_, true)) send(AchievementEvents::GET_ACHIEVES);
}

void AchievementProgress::onAnswer(const AchievementAnswer& answer) {
    constexpr double FRESH = 300;  // seconds
    // An answer at second 40 is good until second 340. After a failure the waiting changes are
    // still applied, to the percentages at hand, and the next change asks again.
    if (answer.success) {
        percents_ = answer.response;
        knownUntil_ = clock_->seconds() + FRESH;
    }
    isAsking_ = false;
    for (const auto& change : std::exchange(waiting_, {})) change();
}

// ---- In a match ----

void AchievementProgress::attackDamageDealt(const AttackDamage& attack) {
    if (attack.action->owner != player_->id()) return;
    std::int32_t sum = 0;
    for (const DamageInstance& each : attack.damage->all()) sum += each.damage;
    // An attack that deals 20 or more earns both combos.
    if (sum >= 10) progress("combo_10_damage", 100);
    if (sum >= 20) progress("combo_20_damage", 100);
    // Sets rather than adds, so a second event for the same attack replaces its sum.
    damage_[attack.action] = sum;
}

void AchievementProgress::onTurn() {
    constexpr std::ptrdiff_t MANY = 7;
    std::int32_t sum = 0;
    // Swapping the map out starts the new turn at zero, so no attack is counted twice.
    for (const auto& [action, damage] : std::exchange(damage_, {})) sum += damage;
    // One point of damage is 0.1 percent of 1000: 37 damage adds 3.7 percent, which is 37 steps.
    if (sum > 0) progress("deal_1000_damage", sum / 10.0);
    const auto isOwn = [this](const Piece& piece) { return piece->owner() == player_->id(); };
    if (std::ranges::count_if(match_->boardBuildings(), isOwn) >= MANY) {
        progress("master_builder", 100);
    }
}

void AchievementProgress::matchComplete() {
    const Match* match = match_->current();
    if (!match) return;
    // Campaign wins count too, but a match against the computer that isn't won does not count as
    // lost.
    if (victory_->win()) return countVictory();
    if (!match->isSinglePlayer) progress("lose_game", 100);
}

void AchievementProgress::countVictory() {
    const Match& match = *match_->current();
    countCampaign(match.scenario);
    if (match.isRanked) countFactions();
    const auto isOther = [this](const Piece& unit) { return unit->owner() != player_->id(); };
    // Holds on an empty board as well: it takes just the absence of units that others own.
    if (std::ranges::none_of(match_->boardUnits(), isOther)) progress("rekt", 100);
    const Piece castle = castles_->findByOwner(player_->id());
    if (castle && castle->health() == 1) progress("close_call", 100);
    // What stands above counts in single-player matches too, the wins below don't.
    if (match.isSinglePlayer) return;
    progress("win_game", 100);
    progress("win_10_games", 10);
}

void AchievementProgress::countCampaign(std::string_view scenario) {
    constexpr std::pair<std::string_view, const char*> CAMPAIGNS[] = {
        {"the_championship", "campaign_tournament"},
        {"longbeards_quest", "campaign_longbeard"},
        {"trial_by_fire", "campaign_tourney_drills"}};
    for (const auto& [name, id] : CAMPAIGNS) {
        if (scenario == name) progress(id, 100);
    }
    // Each of these scenarios completes all five achievements of the introduction at once.
    if (scenario != "nux_5" && scenario != "nux_7" && scenario != "nux_5_jun_2017") return;
    for (const char* id : {"campaign_intro", "campaign_harbour", "campaign_valley",
                           "campaign_ninja_lessons", "campaign_swords"}) {
        progress(id, 100);
    }
}

void AchievementProgress::countFactions() {
    const auto& teams = match_->current()->teamsOf(player_->id());
    for (const std::string& team : teams) {
        // The id is built from the team's name and has to match the table of steps. A win with one
        // faction adds 0.2 percent, so 500 such wins make 100.
        progress(team + "_win_500", teams.size() > 1 ? 0.1 : 0.2);
    }
}

// ---- Around matches ----

void AchievementProgress::onCrafted(const CraftedCard& card) {
    craftedCard(1);
    cardAcquired(card.name, card.version);
}

void AchievementProgress::craftedCard(std::int32_t amount) {
    // The factors are 100 divided by the number of cards needed. Three cards add 30 percent of ten
    // and 6 percent of fifty; the 300 percent of the first is capped in apply().
    progress("craft_card", amount * 100);
    progress("craft_10_card", amount * 10);
    progress("craft_50_card", amount * 2);
}

void AchievementProgress::disenchantedCard(std::int32_t amount) {
    progress("disenchant", amount * 100);
}

void AchievementProgress::cardAcquired(std::string_view card, std::string_view version) {
    // Without content nobody knows how rare it is.
    const Spell* spell = version.empty() ? nullptr : cards_->getSpell(card, version);
    if (!spell || spell->category != "legendary") return;
    progress("acquire_legendary_card", 100);
    progress("acquire_5_legendary", 20);
    progress("acquire_10_legendary", 10);
}

void AchievementProgress::draftComplete(std::int32_t wins) {
    if (wins >= 3) progress("draft_3_wins", 100);
    progress("draft_10_complete", 10);
    progress("draft_100_complete", 1);
}

void AchievementProgress::onFactions() {
    constexpr const char* ID = "unlock_factions";
    if (replay_->isReplay()) return;
    // The count is a total, not an increase, so progress() would add the same factions again at
    // each update. Three factions give 60 percent, or 3 of 5 steps. Going round progress() is also
    // why replays are ruled out here.
    const double percent = std::min(100.0, 20.0 * double(factions_->count()));
    send(AchievementEvents::UPDATE_STATUS, AchievementStepsCountMap::createUpdateData(ID, percent));
}

}  // namespace quill
