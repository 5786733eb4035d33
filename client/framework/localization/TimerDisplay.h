#pragma once

#include <string>

#include "base/Inject.h"

namespace quill {

class LocalizationRepository;

/// The words for a time that is left, in seconds.
class TimerDisplay {
public:
    /// In its largest unit: "2 hours".
    std::string getSimpleText(double seconds) const;
    /// In its two largest units: "2 h 5 min".
    std::string getTimerDisplay(double seconds) const;
    /// "Ends in 2 h 5 min".
    std::string forTimedStoreItem(double seconds) const;
    /// As a clock below a day: "2:05:00".
    std::string clockTimer(double seconds) const;

private:
    Inject<LocalizationRepository> texts_;
};

}  // namespace quill
