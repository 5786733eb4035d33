#include "client/core/match/MatchLoadingModel.h"

#include "rules/state/match/MatchEvent.h"

namespace quill {

INJECTABLE(MatchLoadingModel)

void MatchLoadingModel::setLoadingMatch(const std::string& id) {
    if (id == loadingMatch_) return;
    loadingMatch_ = id;
    send(MatchEvent::LOADING_UPDATE);
}

}  // namespace quill
