#pragma once

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class CurrentPlayer;
class MatchContent;
class MatchModel;
class MatchSounds;
class StealthDisplayStrategy;
class VictoryManager;
struct StealthHint;

/// The turn's last step: shows for a moment where the opponent's hidden pieces are.
class DoStealthHint : public BusListener {
public:
    /// The hint has begun or ended.
    static constexpr Event<> STEALTH_HINT_UPDATE{"DoStealthHint.STEALTH_HINT_UPDATE"};

    void postConstruct();
    Chain<ActionEnd> execute(Action action);

private:
    bool isNeeded(const std::string& owner) const;
    void show(const std::string& owner);
    void hide() { show({}); }

    Inject<CurrentPlayer> player_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
    Inject<StealthDisplayStrategy> stealth_;
    Inject<StealthHint> hint_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill
