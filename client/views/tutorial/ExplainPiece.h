#pragma once

#include "client/views/tutorial/NuxCommand.h"

namespace quill {

/// Lets the player rest on the piece until its card shows, and explains that card.
Chain<> explainPiece(NuxCommand& step, NuxTarget piece);

}  // namespace quill
