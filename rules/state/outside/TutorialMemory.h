#pragma once

#include <set>
#include <string>
#include <string_view>

#include "platform/data/JsonFwd.h"

namespace quill {

/// Where the completed steps of the tutorial are kept: on a player's device for good, without one
/// as long as the match.
class TutorialMemory {
public:
    virtual ~TutorialMemory() = default;

    virtual void add(const std::string& step) { steps_.insert(step); }
    virtual bool has(const std::string& step) { return steps_.contains(step); }
    /// The step was completed for the first time; some always interest those who count.
    virtual void report(std::string_view /*step*/, bool /*always*/, const json::object&) {}

private:
    std::set<std::string, std::less<>> steps_;
};

}  // namespace quill
