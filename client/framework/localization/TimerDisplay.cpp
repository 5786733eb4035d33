#include "client/framework/localization/TimerDisplay.h"

#include <fmt/format.h>

#include <cmath>

#include "client/framework/localization/LocalizationRepository.h"

namespace quill {

INJECTABLE(TimerDisplay)

namespace {

struct Unit {
    const char* name;
    long long seconds;
};
constexpr Unit UNITS[] = {{"day", 24 * 60 * 60}, {"hour", 60 * 60}, {"minute", 60}, {"second", 1}};
constexpr double DAY = 24 * 60 * 60;

}  // namespace

std::string TimerDisplay::getSimpleText(double seconds) const {
    const auto whole = static_cast<long long>(std::floor(seconds));
    for (const Unit& unit : UNITS) {
        if (whole < unit.seconds && unit.seconds > 1) continue;
        const long long count = whole / unit.seconds;
        const std::string key = std::string("timeSimple.") + unit.name + (count > 1 ? "s" : "");
        return texts_->getText(key, {std::to_string(count)});
    }
    return {};
}

std::string TimerDisplay::getTimerDisplay(double seconds) const {
    const auto whole = static_cast<long long>(std::floor(seconds));
    for (const Unit* unit = UNITS; unit->seconds > 1; ++unit) {
        // A full unit is still told in the smaller ones: 60 seconds, not a minute and none.
        if (seconds <= static_cast<double>(unit->seconds)) continue;
        const long long rest = whole % unit->seconds / (unit + 1)->seconds;
        return texts_->getText(std::string("time.") + unit->name + "s",
                               {std::to_string(whole / unit->seconds), std::to_string(rest)});
    }
    return texts_->getText("time.seconds", {std::to_string(whole)});
}

std::string TimerDisplay::forTimedStoreItem(double seconds) const {
    return texts_->getText("store.event.timerAlert", {getTimerDisplay(seconds)});
}

std::string TimerDisplay::clockTimer(double seconds) const {
    if (seconds > DAY) return getTimerDisplay(seconds);
    if (seconds < 0) return "00:00";
    const auto whole = static_cast<int>(seconds);
    const int hours = whole / 3600;
    const std::string clock = fmt::format("{:02}:{:02}", whole / 60 % 60, whole % 60);
    return hours > 0 ? std::to_string(hours) + ":" + clock : clock;
}

}  // namespace quill
