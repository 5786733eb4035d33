/*
 * Declares the step that deals damage over time. Its execute gets the damage from the list
 * builder, lands, shows and settles it, and answers SKIPPED when there is none to deal.
 */
#pragma once

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/DamageGroup.h"
#include "rules/state/actions/IAction.h"

namespace quill {

class DamageDisplay;
class DamageSteps;
class DotsHealthListBuilder;
class EffectsManager;
class MatchModel;
class MatchSounds;

/// The turn's second step: damage over time.
class ApplyDots {
public:
    Chain<ActionEnd> execute(Action action);

private:
    Inject<DamageDisplay> display_;
    Inject<DamageSteps> steps_;
    Inject<DotsHealthListBuilder> dots_;
    Inject<EffectsManager> effects_;
    Inject<MatchModel> match_;
    Inject<MatchSounds> sounds_;
};

}  // namespace quill
