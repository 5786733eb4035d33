/*
 * Goes through the text by runs of letters and digits, and hides a run by its length alone. What
 * stands between the runs is taken byte by byte.
 */
#include "server/machine/LogText.h"

#include <algorithm>

namespace server {

namespace {

// Device passwords are the shortest secrets that clients make up.
constexpr std::size_t SHORTEST_SECRET = 24;

bool isLetterOrDigit(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

}  // namespace

std::string forLog(std::string_view text, std::size_t longest) {
    std::string line;
    while (!text.empty() && line.size() < longest) {
        const auto end = std::ranges::find_if_not(text, isLetterOrDigit);
        const std::size_t word = std::size_t(end - text.begin());
        // A run of 23 is written as it is, one of 24 becomes three stars, which don't show its
        // length.
        if (word >= SHORTEST_SECRET) {
            line += "***";
        } else {
            line += text.substr(0, word);
        }
        text.remove_prefix(word);
        if (text.empty()) break;
        const bool isPlain = text.front() >= ' ' && text.front() <= '~';
        // Each byte outside printable ASCII gives one mark, so a letter of two bytes in UTF-8
        // gives two.
        line += isPlain ? text.front() : '?';
        text.remove_prefix(1);
    }
    if (line.size() > longest || !text.empty()) {
        // A run is added whole and can pass the limit, so it is cut here. The dots come on top of
        // `longest`.
        line.resize(std::min(line.size(), longest));
        line += "...";
    }
    return line;
}

std::string difference(std::string_view one, std::string_view other) {
    constexpr std::ptrdiff_t BEFORE = 80, SHOWN = 200;
    const auto parting = std::ranges::mismatch(one, other).in1 - one.begin();
    // Texts that part at 100 are both shown from 20, those that part at 50 from their beginning.
    const auto start = std::size_t(std::max<std::ptrdiff_t>(parting - BEFORE, 0));
    return "\n  " + forLog(one.substr(start), SHOWN) + "\n  " + forLog(other.substr(start), SHOWN);
}

}  // namespace server
