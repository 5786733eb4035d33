#pragma once

#include "base/BusListener.h"
#include "rules/state/actions/Refusal.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class GameScreen;
class GameTexts;
class IsTutorialStrategy;
class MatchModel;
struct RefusedAction;

/// Tells the player why the rules refuse something, unless they see it for themselves.
class SayRefusal : public BusListener {
public:
    void postConstruct();

    /// Some words float over whoever was to act, or on whom. False when there are none.
    bool execute(Refusal refusal, const Piece& actor = {}, const Piece& target = {});

private:
    void onQueued(const RefusedAction& refused);
    bool explain(Refusal refusal) const;

    Inject<GameScreen> screen_;
    Inject<GameTexts> texts_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
};

}  // namespace quill
