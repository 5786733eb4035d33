#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/ui/Group.h"

namespace quill {

class SpellModel;
struct UserCard;

/// How many cards of a deck there are of each cost: a bar for each number. It stands on a page.
class CostCurve : public Group {
public:
    static constexpr double WIDTH = 152;
    static constexpr double HEIGHT = 26;

    void show(const std::vector<UserCard>& cards, const std::string& version);

private:
    Inject<SpellModel> spells_;
};

}  // namespace quill
