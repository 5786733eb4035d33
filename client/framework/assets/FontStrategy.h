#pragma once

#include "base/FastEventBus.h"

namespace quill {

/// The fonts by their role, and whether they are there yet.
class FontStrategy : public platform::EventDispatcher {
public:
    static constexpr Event<> COMPLETE{"complete"};

    static constexpr const char* MAIN = "saturator_halfStroke";
    static constexpr const char* PLAIN = "default";
    static constexpr const char* JOKES = "default-italic";

    bool isReady() const { return ready_; }
    void setReady();

private:
    bool ready_ = false;
};

}  // namespace quill
