#pragma once

#include "platform/data/JsonFwd.h"

namespace quill {

/// The state of a match travels with "1", "2" and "npc" in the place of owners' ids.
struct MatchDataDtoBuilder {
    static void compress(json::object& state);
    /// An owner that is no such code is dropped.
    static void uncompress(json::object& state);
};

}  // namespace quill
