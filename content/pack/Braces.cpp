#include "content/pack/Braces.h"

#include <fmt/format.h>

#include <stdexcept>

#include "content/pack/Source.h"

namespace pack {

namespace {

constexpr char SIGNS[] = "+-*/";

double reckon(double left, char sign, double right) {
    switch (sign) {
        case '+':
            return left + right;
        case '-':
            return left - right;
        case '*':
            return left * right;
        default:
            return left / right;
    }
}

std::string lookUp(const std::string& name, const Values& own, const Values& common) {
    if (const auto found = own.find(name); found != own.end()) return found->second;
    if (const auto found = common.find(name); found != common.end()) return found->second;
    if (toNumber(name)) return name;
    throw std::runtime_error(fmt::format("{{{}}} stands for nothing", name));
}

double numberOf(const std::string& text) {
    const auto number = toNumber(text);
    if (!number) throw std::runtime_error(fmt::format("\"{}\" is not a number", text));
    return *number;
}

std::string valueOf(const std::string& term, const Values& own, const Values& common) {
    auto sign = term.find_first_of(SIGNS, 1);
    const std::string first = lookUp(term.substr(0, sign), own, common);
    if (sign == term.npos) return first;
    double sum = numberOf(first);
    while (sign != term.npos) {
        // The number after a sign may have one of its own: {time*-20}.
        const auto next = term.find_first_of(SIGNS, sign + 2);
        const std::string part = term.substr(sign + 1, next - sign - 1);
        sum = reckon(sum, term[sign], numberOf(toNumber(part) ? part : lookUp(part, own, common)));
        sign = next;
    }
    return fmt::format("{:.6g}", sum);
}

}  // namespace

std::string fillBraces(std::string text, const Values& own, const Values& common) {
    // The innermost come first, so that {{colour}.dark} finds the dark red of "red".
    for (int rounds = 0;; ++rounds) {
        const auto end = text.find('}');
        const auto begin = end == text.npos ? end : text.rfind('{', end);
        if (begin == text.npos) return text;
        if (rounds > 1000) throw std::runtime_error("the names in braces go round in a circle");
        const std::string term = text.substr(begin + 1, end - begin - 1);
        text.replace(begin, end - begin + 1, valueOf(term, own, common));
    }
}

}  // namespace pack
