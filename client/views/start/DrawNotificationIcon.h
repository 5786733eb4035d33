#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "client/ui/Group.h"

namespace quill {

/// A count on the rim of a button. Its place is that of its picture's corner.
class StartScreenNotification : public Group {
public:
    void postConstruct();
    void setBackground(std::string_view key);

    /// Shows the number; the badge hides at 0.
    void setAmount(std::int32_t amount);

private:
    std::shared_ptr<platform::Text> text_;
};

/// Makes those counts.
class DrawNotificationIcon {
public:
    static constexpr std::string_view RED = "startNotification";
    static constexpr std::string_view GREEN = "startGreenNotification";

    std::shared_ptr<StartScreenNotification> build(std::string_view key = RED) const;

private:
    Inject<Injector> injector_;
};

}  // namespace quill
