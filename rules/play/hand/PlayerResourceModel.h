#pragma once

#include "base/BusListener.h"

namespace quill {

class IsTutorialStrategy;
class MatchContent;
class MatchModel;
class MaxGoldStrategy;
class ResourceInstance;

/// Reads and changes the players' gold and treasure.
class PlayerResourceModel : public BusListener {
public:
    void setGold(std::string_view owner, std::int32_t goldAmount);
    /// With `overflow` the player's maximum doesn't count. A negative amount is paid, also below 0.
    void gainGold(std::string_view owner, std::int32_t goldAmount, bool overflow);
    /// Stops at 0.
    void lose(std::string_view owner, std::int32_t amount);
    /// A negative amount is paid out.
    void gainTreasure(std::string_view owner, std::int32_t amount);
    /// Whether the player can pay.
    bool goldCheck(std::string_view user, std::int32_t amount) const;
    std::int32_t getGold(std::string_view owner) const;

private:
    /// The first purse of the player; null without one.
    ResourceInstance* purse(std::string_view owner) const;

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<MaxGoldStrategy> maxGold_;
};

}  // namespace quill
