#pragma once

#include <cstdint>
#include <string>

#include "base/Chain.h"
#include "base/Inject.h"
#include "rules/state/actions/ActionEnd.h"
#include "rules/state/actions/IAction.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CaptureAmountStrategy;
class EffectsProvider;
class GetMainBase;
class GoldFeedback;
class MatchModel;
class PlayerResourceModel;
class VictoryManager;

/// The turn's fifth step: the player's income comes in, in place of what was left, and the upkeep
/// of their pieces is paid.
class CollectResourceModel {
public:
    Chain<ActionEnd> execute(Action action);

private:
    Chain<> collect(std::string owner);
    Chain<> payUpkeep(std::string owner, Piece piece, std::int32_t amount);

    Inject<CaptureAmountStrategy> income_;
    Inject<EffectsProvider> effects_;
    Inject<GetMainBase> mainBase_;
    Inject<GoldFeedback> feedback_;
    Inject<MatchModel> match_;
    Inject<PlayerResourceModel> gold_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill
