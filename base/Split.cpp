/*
 * Cuts a text at a separator in one shared walk, so that listing the parts and looking for one
 * agree on what a part is.
 */
#include "base/Split.h"

namespace quill {

namespace {

template <class Function>
void forEachPart(std::string_view text, char separator, Function function) {
    while (!text.empty()) {
        const std::size_t end = text.find(separator);
        // Without a further separator end is npos, and substr() takes all the rest.
        function(text.substr(0, end));
        if (end == text.npos) return;
        text.remove_prefix(end + 1);
        // A separator at the very end leaves an empty last part, which the loop condition would
        // drop: "a,b," gives "a", "b" and "".
        if (text.empty()) function(text);
    }
}

}  // namespace

std::vector<std::string> split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    forEachPart(text, separator, [&](std::string_view part) { parts.emplace_back(part); });
    return parts;
}

bool hasPart(std::string_view text, char separator, std::string_view part) {
    bool found = false;
    forEachPart(text, separator, [&](std::string_view one) { found = found || one == part; });
    return found;
}

}  // namespace quill
