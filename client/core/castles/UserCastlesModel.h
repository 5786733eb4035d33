#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"

namespace wire {
struct PackOpened;
}

namespace quill {

class Received;

/// The castles that the player owns, in the order in which they came.
class UserCastlesModel : public BusListener {
public:
    void postConstruct();

    /// Replaces them by those in `list`.
    void load(const Received& castles);
    void add(const std::string& castle);
    /// Adds those that were found in a pack.
    void updateFromPackOpen(const wire::PackOpened& result);

    bool hasCastle(std::string_view castle) const;
    const std::vector<std::string>& getList() const { return castles_; }

private:
    void forget() { castles_.clear(); }

    std::vector<std::string> castles_;
};

}  // namespace quill
