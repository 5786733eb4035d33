#pragma once

#include <string>

#include "client/ui/Group.h"

namespace quill {

/// A number and the coin that it counts. The middle of both together is their place.
class Amount : public Group {
public:
    struct Look {
        std::string coin;  // the key of its picture
        double size = 26;  // of the letters
        std::uint32_t color = Letters::WHITE;
        bool coinFirst = false;
        double widest = 0;      // a longer number is smaller; 0: it may have any width
        double coinHeight = 0;  // 0: as suits the letters
        double gap = 4;
    };
    explicit Amount(Look look) : look_(std::move(look)) {}
    void postConstruct();

    /// As "1,234", without what follows the point.
    void setNumber(double number);
    void setText(const std::string& text);

private:
    Look look_;
    std::shared_ptr<platform::Image> coin_;
    std::shared_ptr<platform::Text> text_;
};

}  // namespace quill
