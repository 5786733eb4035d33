/*
 * Turns the text of a date into seconds since 1970. One Reader moves through the text from left to
 * right while readDay(), readTime() and readZone() each take their part from where the last one
 * stopped, so their order matters. The first two fill a std::tm, which readDate() converts as UTC
 * or as local time, depending on whether a zone was found.
 */
#include "base/Dates.h"

#include <charconv>
#include <chrono>
#include <ctime>
#include <optional>
#include <string>

namespace quill {

namespace {

class Reader {
public:
    explicit Reader(std::string_view text) : rest_(text) {}

    /// Digits, and whether any were there.
    bool number(int& value) {
        const char* begin = rest_.data();
        // from_chars would accept a minus sign, which has no place in a date's numbers.
        if (rest_.empty() || rest_[0] == '-') return false;
        const auto [end, error] = std::from_chars(begin, begin + rest_.size(), value);
        rest_.remove_prefix(end - begin);
        return error == std::errc();
    }
    bool skip(std::string_view text) {
        if (!rest_.starts_with(text)) return false;
        rest_.remove_prefix(text.size());
        return true;
    }
    // With nothing but blanks left the search gives npos, which the minimum cuts to the whole
    // rest.
    void skipBlanks() { rest_.remove_prefix(std::min(rest_.find_first_not_of(' '), rest_.size())); }
    bool atEnd() const { return rest_.empty(); }

private:
    std::string_view rest_;
};

bool readDay(Reader& reader, std::tm& day) {
    int first = 0, second = 0, third = 0;
    if (!reader.number(first) || !reader.skip("/") || !reader.number(second) || !reader.skip("/") ||
        !reader.number(third)) {
        return false;
    }
    // No month or day exceeds 31, so 2024/5/31 starts with its year and 5/31/2024 with its month.
    const bool yearFirst = first > 31;
    const int year = yearFirst ? first : third;
    const int month = yearFirst ? second : first;
    const int date = yearFirst ? third : second;
    day.tm_year = year - 1900;
    day.tm_mon = month - 1;
    day.tm_mday = date;
    // The library keeps only the last eight bits of both.
    if (month > 12 || date > 31) return false;
    // Refuses days that the month lacks, such as 2023/2/29.
    return std::chrono::year_month_day(std::chrono::year(year), std::chrono::month(month),
                                       std::chrono::day(date))
        .ok();
}

bool readTime(Reader& reader, std::tm& time) {
    reader.skipBlanks();
    // Nothing is consumed here, so a zone may follow the day directly.
    if (!reader.number(time.tm_hour)) return true;  // midnight
    if (!reader.skip(":") || !reader.number(time.tm_min)) return false;
    if (reader.skip(":") && !reader.number(time.tm_sec)) return false;
    return time.tm_hour < 24 && time.tm_min < 60 && time.tm_sec < 60;
}

/// The seconds by which the zone is ahead of UTC; nothing for the device's own.
bool readZone(Reader& reader, std::optional<int>& ahead) {
    reader.skipBlanks();
    if (reader.atEnd()) return true;
    if (!reader.skip("GMT")) return false;
    const int sign = reader.skip("-") ? -1 : 1;
    if (sign > 0) reader.skip("+");
    int clock = 0;
    reader.number(clock);
    // "-0700" is read as 700, hence 7 * 3600 = 25200 seconds, negated; "+0530" gives 19800.
    ahead = sign * (clock / 100 * 3600 + clock % 100 * 60);
    return reader.atEnd();
}

}  // namespace

std::uint32_t readDate(std::string_view text) {
    Reader reader(text);
    std::tm date{};
    std::optional<int> ahead;
    reader.skipBlanks();
    if (!readDay(reader, date) || !readTime(reader, date) || !readZone(reader, ahead)) return 0;
    // Lets mktime() find out whether summer time held on that day.
    date.tm_isdst = -1;
    // 18:30 at GMT-0700 is taken as 18:30 UTC, and subtracting -25200 makes it 01:30 of the next
    // day.
    const std::time_t seconds = ahead ? timegm(&date) - *ahead : std::mktime(&date);
    return seconds < 0 ? 0 : static_cast<std::uint32_t>(seconds);
}

std::uint32_t readContentDate(std::string_view text) {
    // A text that names its own zone ends up with two and gives 0.
    return readDate(std::string(text) + " GMT-0700");
}

}  // namespace quill
