#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "client/ui/Panel.h"

namespace quill {

/// A count on the rim of a button, which shows above 0. Its place is that of its picture's corner.
class StartScreenNotification : public Panel {
public:
    explicit StartScreenNotification(std::string_view picture) : picture_(picture) {}
    void postConstruct();

    void setAmount(std::int32_t amount);
    /// A smaller stud without a number, where everything is new. It stays so.
    void showDot();
    /// From now on it beats now and then, so that it is noticed.
    void letPulse();

private:
    void pulse();

    std::string_view picture_;
    std::shared_ptr<platform::Image> stud_;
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
