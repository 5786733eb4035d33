#pragma once

namespace quill {

/// How an action ended. Who carries one out returns this; DoAction alone tells the bus, once for
/// each action, whatever happened.
enum class ActionEnd {
    COMPLETE,
    SKIPPED,  // there was nothing to do, or nothing to see
};

}  // namespace quill
