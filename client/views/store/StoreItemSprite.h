#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "client/ui/button/Button.h"

namespace quill {

class TimerDisplay;

/// Something that the shop sells, on a tile. It shows what DrawStoreItem hands it and looks nothing
/// up.
class StoreItemSprite : public Button {
public:
    static constexpr double WIDTH = 340;

    void postConstruct();

    std::string storeItemName;

    /// What is written on a tile.
    struct Words {
        std::string title;
        std::string second;  // on a strip below the title
        std::string words;
        double margin = 56;  // of the words, on both sides
        std::string ribbon;  // above the tile; none when it is empty
    };
    void setPicture(const std::shared_ptr<platform::Image>& picture);
    void write(const Words& words);
    void setPrice(double price, bool isSilver);
    /// A flag with the number, from two on.
    void setQuantity(std::int32_t quantity);
    /// Counts down below the tile, and calls when the time is up. Nothing is seen for 0.
    void setTime(double seconds, Click over = {});
    void setCastle(const std::string& castle);

private:
    using Part = std::shared_ptr<Group>;
    void addTitle(const std::string& title, const std::string& second);

    Inject<TimerDisplay> times_;
    Part letters_;
    Part price_;
    Part flag_;
    Part time_;
    Part castle_;
};

}  // namespace quill
