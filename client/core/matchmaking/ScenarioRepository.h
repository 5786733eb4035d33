#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Inject.h"
#include "base/TextMap.h"

namespace platform {
struct XmlElement;
}

namespace quill {

class Config;

/// A match against a scripted opponent.
struct ScenarioMatchData {
    std::int32_t ordinal = 0;  // its place in the table, from 1
    std::string name;
    std::string group;
    bool hidden = false;
    std::string env;  // the only environment that offers it; empty: all
};

/// The packaged table of scenarios.
class ScenarioRepository {
public:
    void load(const platform::XmlElement& table);
    /// Null for an unknown name.
    const ScenarioMatchData* get(std::string_view name) const;
    /// What is offered of the group, in the table's order.
    std::vector<const ScenarioMatchData*> getGroup(std::string_view group) const;

private:
    std::vector<const ScenarioMatchData*> offered() const;

    Inject<Config> config_;
    TextMap<ScenarioMatchData> scenarios_;
};

}  // namespace quill
