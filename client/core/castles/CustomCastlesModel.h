#pragma once

#include "base/Listed.h"
#include "rules/state/content/CMSTableModel.h"

namespace quill {

/// A look of the player's castle: one row of the content table "CustomCastle".
class CustomCastle : public Listed<CustomCastle> {
public:
    static constexpr const char* NEUTRAL = "neutral";  // everybody has it

    std::string name;
    bool isPackReward = false;
};
BOOST_DESCRIBE_STRUCT(CustomCastle, (), (name, isPackReward))

/// The castles of every content version.
class CustomCastlesModel : public CMSTableModel<CustomCastle, "CustomCastle"> {
public:
    /// Those that players can choose, or find to choose them.
    std::vector<const CustomCastle*> allAvailable(std::string_view version);
};

}  // namespace quill
