#pragma once

#include <cstdint>

#include "client/ui/Group.h"

namespace quill {

/// A gold coin with what a player has, can hold, and is owed.
class HudCoinIcon : public Group {
public:
    void postConstruct();

    struct Purse {
        std::int32_t gold = 0;
        std::int32_t max = 0;
        std::int32_t treasure = 0;
    };
    void show(const Purse& purse);
    /// Where flying coins land, on the stage.
    platform::Point middle() const;
    /// The treasure stands left or right of the coin.
    void placeTreasure(double x, platform::TextAlign align);

private:
    std::shared_ptr<platform::Image> coin_;
    std::shared_ptr<platform::Text> value_;
    std::shared_ptr<platform::Text> max_;
    std::shared_ptr<platform::Text> centre_;  // in place of both when there is no room for them
    std::shared_ptr<platform::Text> treasure_;
};

}  // namespace quill
