#include "platform/text/Lines.h"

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

}  // namespace

double spacingAfter(const Cluster& cluster, const LineRules& rules) {
    return cluster.joined || cluster.advance == 0 ? 0 : rules.letterSpacing;
}

void breakLines(std::u32string_view text, const std::vector<Cluster>& clusters, int begin, int end,
                const LineRules& rules, std::vector<Line>& lines) {
    if (!rules.wrap || begin == end) {
        lines.push_back(wholeLine(clusters, begin, end, rules));
        return;
    }
    while (begin < end) {
        lines.push_back(wrappedLine(text, clusters, begin, end, rules));
        begin = lines.back().end;
        while (begin < end && clusters[begin].blank) ++begin;
    }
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
