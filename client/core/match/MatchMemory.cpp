#include "client/core/match/MatchMemory.h"

#include "rules/state/match/MatchModel.h"

namespace quill {

INJECTABLE(MatchMemory)

MatchNotes& MatchMemory::notes() {
    if (guid_ != match_->guid()) {
        guid_ = match_->guid();
        notes_ = {};
    }
    return notes_;
}

}  // namespace quill
