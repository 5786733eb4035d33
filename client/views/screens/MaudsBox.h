#pragma once

#include <string>
#include <string_view>

#include "client/ui/Group.h"

namespace quill {

/// Dame Maud beside what she says, in a few short lines. Touches go through it.
class MaudsBox : public Group {
public:
    static constexpr platform::Point SIZE{396, 200};

    /// The picture is one of her tempers.
    explicit MaudsBox(std::string words, std::string_view picture = "nux-frame")
        : words_(std::move(words)), picture_(picture) {}
    void postConstruct();

private:
    std::string words_;
    std::string picture_;
};

}  // namespace quill
