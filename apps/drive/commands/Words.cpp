/*
 * Splits a command line into words and writes texts so that they can be split again.
 */
#include "apps/drive/commands/Words.h"

#include <cmath>

#include "platform/data/ReadNumber.h"

namespace apps {

platform::Result<Words> splitWords(std::string_view line) {
    Words words;
    bool inWord = false;
    bool quoted = false;
    for (std::size_t i = 0; i < line.size(); ++i) {
        char c = line[i];
        if (!quoted && (c == ' ' || c == '\t' || c == '\r')) {
            inWord = false;
            continue;
        }
        // The word begins before its quotation mark is looked at, so "" gives an empty word. Marks
        // may also stand inside of a word: a"b c" is the single word ab c.
        if (!inWord) words.emplace_back();
        inWord = true;
        if (c == '"') {
            quoted = !quoted;
            continue;
        }
        if (quoted && c == '\\' && i + 1 < line.size()) c = line[++i] == 'n' ? '\n' : line[i];
        words.back() += c;
    }
    if (quoted) return platform::Error{"a quotation mark is missing at the end"};
    return words;
}

std::string quote(std::string_view text) {
    std::string quoted = "\"";
    for (const char c : text) {
        if (c == '"' || c == '\\') quoted += '\\';
        quoted += c == '\n' ? "\\n" : std::string(1, c);
    }
    return quoted + "\"";
}

// Puts no quotation marks back, so splitting the result can give other words.
std::string join(const Words& words) {
    std::string text;
    for (const auto& word : words) text += (text.empty() ? "" : " ") + word;
    return text;
}

std::optional<double> toNumber(std::string_view word) {
    const auto number = platform::readNumber<double>(word);
    // Infinity and NaN count as no number.
    return number && std::isfinite(*number) ? number : std::nullopt;
}

}  // namespace apps
