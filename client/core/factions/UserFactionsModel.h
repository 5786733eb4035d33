#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"

namespace quill {

namespace FactionEvent {
/// The player has other factions now.
inline constexpr Event<> UPDATED{"factionsUpdated"};
}  // namespace FactionEvent

/// The factions that the player has unlocked.
class UserFactionsModel : public BusListener {
public:
    void postConstruct();

    void load(const std::vector<std::string>& names);
    void unlock(const std::string& name);
    std::size_t count() const { return names_.size(); }
    /// Empty without any.
    std::string first() const { return names_.empty() ? std::string() : *names_.begin(); }
    bool isUnlocked(std::string_view name) const { return names_.contains(name); }

private:
    void forget() { names_.clear(); }

    std::set<std::string, std::less<>> names_;
};

}  // namespace quill
