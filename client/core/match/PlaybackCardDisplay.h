#pragma once

#include <memory>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/actions/SpellAction.h"

namespace quill {

class CardFeedback;
class CurrentPlayer;
class GameScreen;
class GetMainBase;
class MatchModel;

/// Shows the card that comes from the server, or that springs from a trap, before it is cast.
class PlaybackCardDisplay : public BusListener {
public:
    void postConstruct();
    /// Over when the card was seen, or something else is shown.
    Chain<> display(std::shared_ptr<SpellAction> cast);
    /// Shows the card to both players, whoever plays it.
    void reveal(const std::shared_ptr<SpellAction>& cast, Done done);
    void cancel();

private:
    Chain<> showToBoth(std::shared_ptr<SpellAction> cast, Done done);
    HandCard findInHand(const SpellAction& cast) const;

    Inject<CardFeedback> feedback_;
    Inject<CurrentPlayer> player_;
    Inject<GameScreen> screen_;
    Inject<GetMainBase> mainBase_;
    Inject<MatchModel> match_;
    std::shared_ptr<SpellAction> shown_;
};

}  // namespace quill
