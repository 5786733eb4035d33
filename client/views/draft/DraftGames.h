#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/ui/Panel.h"

namespace quill {

/// The matches of a run, as pennants on a string. The upper left corner of the first one is the
/// place.
class DraftGames : public Panel {
public:
    static constexpr double STEP = 77;

    /// Those that have no result yet show their number.
    void setGames(const std::vector<bool>& results, std::size_t count);
    /// Null without any.
    std::shared_ptr<Group> last() const;
    /// Another pennant in the place of the last one.
    std::shared_ptr<Group> addOverLast(bool isWon);

private:
    std::shared_ptr<Group> addPennant(std::size_t index, const char* look,
                                      const std::string& label);
    std::shared_ptr<Group> addResult(std::size_t index, bool isWon);

    std::vector<std::shared_ptr<Group>> pennants_;
};

}  // namespace quill
