#include "client/core/draft/TournamentModesModel.h"

namespace quill {

INJECTABLE(TournamentModesModel)

}  // namespace quill
