/*
 * Either reason is enough: clearing the flag allows no cancel while such a match is still loading.
 */
#include "client/core/servers/PreventLoadingCancel.h"

#include "client/core/match/MatchLoadingModel.h"

namespace quill {

INJECTABLE(PreventLoadingCancel)

bool PreventLoadingCancel::noCancel() const { return flag_ || matchLoading_->isLoadingNuxMatch; }

}  // namespace quill
