#pragma once

#include <set>
#include <string>
#include <string_view>

namespace quill {

/// Where the completed steps of the tutorial are kept: on a player's device for good, without one
/// as long as the match.
class TutorialMemory {
public:
    virtual ~TutorialMemory() = default;

    virtual void add(const std::string& step) { steps_.insert(step); }
    virtual bool has(const std::string& step) { return steps_.contains(step); }

private:
    std::set<std::string, std::less<>> steps_;
};

}  // namespace quill
