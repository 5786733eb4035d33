#pragma once

namespace quill {

/// Whether the match on screen is being loaded anew, since it may differ from the server's.
struct ResyncStatusModel {
    bool inProgress = false;
};

}  // namespace quill
