#pragma once

#include "base/Inject.h"

namespace quill {

class FigureMotion;
class MatchModel;

/// Gives pieces that were taken for one turn back to their owners.
class MindControlCleanup {
public:
    void execute();

private:
    Inject<FigureMotion> figures_;
    Inject<MatchModel> match_;
};

}  // namespace quill
