#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "client/core/achievements/AchievementEvents.h"
#include "rules/state/actions/IAction.h"

namespace platform {
class Clock;
}

namespace quill {

class CurrentPlayer;
class GetMainBase;
class MatchModel;
class ReplayStrategy;
class SpellModel;
class UserFactionsModel;
class VictoryManager;
struct AttackDamage;
struct CraftedCard;

/// Counts what the player achieves, for the platform that the game runs on.
class AchievementProgress : public BusListener {
public:
    void postConstruct();

    void craftedCard(std::int32_t amount);
    void disenchantedCard(std::int32_t amount);
    void cardAcquired(std::string_view card, std::string_view version);
    void draftComplete(std::int32_t wins);

private:
    void attackDamageDealt(const AttackDamage& attack);
    void onTurn();
    void matchComplete();
    void countVictory();
    void countCampaign(std::string_view scenario);
    void countFactions();
    void onFactions();
    void onCrafted(const CraftedCard& card);
    void onDisenchanted() { disenchantedCard(1); }
    void forget();

    void progress(std::string id, double percent);
    void apply(const std::string& id, double percent);
    /// Does it when it is known how far the player has come.
    void whenKnown(std::function<void()> change);
    void onAnswer(const AchievementAnswer& answer);

    Inject<CurrentPlayer> player_;
    Inject<GetMainBase> castles_;
    Inject<MatchModel> match_;
    Inject<ReplayStrategy> replay_;
    Inject<SpellModel> cards_;
    Inject<UserFactionsModel> factions_;
    Inject<VictoryManager> victory_;
    Inject<platform::Clock> clock_;

    std::map<std::string, double, std::less<>> percents_;
    double knownUntil_ = 0;  // seconds since the start of the client
    bool isAsking_ = false;
    std::vector<std::function<void()>> waiting_;
    std::map<Action, std::int32_t> damage_;  // of this turn, by attack
};

}  // namespace quill
