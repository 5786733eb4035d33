#include "client/views/tutorial/NuxSteps.h"

namespace quill {

std::vector<NuxStep> earlierFirstLesson() { return {}; }
std::vector<NuxStep> earlierGoldLesson() { return {}; }
std::vector<NuxStep> earlierCastleLesson() { return {}; }
std::vector<NuxStep> puzzles() { return {}; }

}  // namespace quill
