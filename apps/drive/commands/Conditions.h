#pragma once

#include <functional>
#include <string>

#include "apps/drive/commands/Words.h"

namespace apps {

struct Scene;

/// Something that a script waits for or expects.
struct Condition {
    /// Empty when it holds, else what there is instead.
    std::function<std::string()> missing;
    /// What the script wrote after it.
    Words rest;
};

/// Reads "state start_screen", "text Play", "no text Play" and so on.
platform::Result<Condition> readCondition(Scene& scene, const Words& words);

std::string describeConditions();

}  // namespace apps
