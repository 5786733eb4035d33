#pragma once

namespace quill {

/// Switches of the rules that the server and the build set, not the content.
struct RuleSwitches {
    bool fixEffectPriority = false;  // sorts effects of a kind before their limits apply
    bool beta = false;               // offers what isn't live yet
};

}  // namespace quill
