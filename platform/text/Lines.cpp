#include "platform/text/Lines.h"

#include <algorithm>
#include <span>

#include "platform/text/Characters.h"

namespace platform {

namespace {

// Boxes are often made as wide as their text; a sum that went another way must not cost a letter.
constexpr double ROUNDING = 0.01;

/// Where the line that begins at `begin` ends when nothing limits it but the paragraph.
Line wholeLine(const std::vector<Cluster>& clusters, int begin, int end, const LineRules& rules) {
    Line line{begin, end};
    for (int i = begin; i < end; ++i) {
        line.width += clusters[i].advance;
        if (i + 1 < end) line.width += spacingAfter(clusters[i], rules);
    }
    return line;
}

bool mayEndBefore(std::u32string_view text, const Cluster& last, const Cluster& next) {
    return last.blank || mayBreakBetween(text[last.end - 1], text[next.begin]);
}

/// Takes as many clusters as fit; blanks at the end hang over and don't count.
Line wrappedLine(std::u32string_view text, const std::vector<Cluster>& clusters, int begin, int end,
                 const LineRules& rules) {
    Line seen{begin, begin};    // up to the last cluster that is no blank
    Line broken{begin, begin};  // up to the last place where the line may end
    double pen = 0;
    for (int i = begin; i < end; ++i) {
        const Cluster& cluster = clusters[i];
        if (!cluster.blank) {
            if (seen.width > 0 && mayEndBefore(text, clusters[i - 1], cluster)) broken = seen;
            const double reached = pen + cluster.advance;
            if (reached > rules.limit + ROUNDING && seen.width > 0)
                return broken.width > 0 ? broken : seen;
            seen = {begin, i + 1, reached};
        }
        pen += cluster.advance + spacingAfter(cluster, rules);
    }
    return seen;
}

void wrapLines(std::u32string_view text, const std::vector<Cluster>& clusters, int begin, int end,
               const LineRules& rules, std::vector<Line>& lines) {
    while (begin < end) {
        lines.push_back(wrappedLine(text, clusters, begin, end, rules));
        begin = lines.back().end;
        while (begin < end && clusters[begin].blank) ++begin;
    }
}

/// A single word, or hardly more.
bool isLonely(const Line& line, const std::vector<Cluster>& clusters, const LineRules& rules) {
    return line.width < rules.limit / 3 ||
           std::none_of(clusters.begin() + line.begin, clusters.begin() + line.end,
                        [](const Cluster& each) { return each.blank; });
}

/// Where the last line looks lonely, makes those from `first` on narrower as long as they stay as
/// many and cut no word.
void evenOut(std::u32string_view text, const std::vector<Cluster>& clusters, LineRules rules,
             std::size_t first, std::vector<Line>& lines) {
    if (!isLonely(lines.back(), clusters, rules)) return;
    const int begin = lines[first].begin, end = lines.back().end;
    const auto isCut = [&](const Line& line) {
        if (line.width > rules.limit + ROUNDING) return true;
        return line.end < end && !clusters[line.end].blank &&
               !mayEndBefore(text, clusters[line.end - 1], clusters[line.end]);
    };
    std::vector<Line> narrower;
    while (lines.size() - first > 1) {
        const auto wide = std::span(lines).subspan(first);
        rules.limit = std::ranges::max(wide, {}, &Line::width).width - 2 * ROUNDING;
        narrower.clear();
        wrapLines(text, clusters, begin, end, rules, narrower);
        if (narrower.size() != lines.size() - first || std::ranges::any_of(narrower, isCut)) return;
        std::ranges::copy(narrower, lines.begin() + first);
    }
}

}  // namespace

double spacingAfter(const Cluster& cluster, const LineRules& rules) {
    return cluster.joined || cluster.advance == 0 ? 0 : rules.letterSpacing;
}

void breakLines(std::u32string_view text, const std::vector<Cluster>& clusters, int begin, int end,
                const LineRules& rules, std::vector<Line>& lines) {
    if (rules.wrap == Wrap::NONE || begin == end) {
        lines.push_back(wholeLine(clusters, begin, end, rules));
        return;
    }
    const std::size_t first = lines.size();
    wrapLines(text, clusters, begin, end, rules, lines);
    if (rules.wrap == Wrap::EVEN) evenOut(text, clusters, rules, first, lines);
}

Line cut(Line line, const std::vector<Cluster>& clusters, const LineRules& rules) {
    if (line.width <= rules.limit + ROUNDING) return line;
    Line fitting{line.begin, line.begin};
    double pen = 0;
    for (int i = line.begin; i < line.end && pen + clusters[i].advance <= rules.limit + ROUNDING;
         ++i) {
        fitting = {line.begin, i + 1, pen + clusters[i].advance};
        pen += clusters[i].advance + spacingAfter(clusters[i], rules);
    }
    return fitting;
}

}  // namespace platform
