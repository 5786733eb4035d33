#include "controller/state/PreventLoadingCancel.h"

#include "core/game/match/MatchLoadingModel.h"

namespace client {

INJECTABLE(PreventLoadingCancel)

bool PreventLoadingCancel::noCancel() const { return flag_ || matchLoading_->isLoadingNuxMatch; }

}  // namespace client
