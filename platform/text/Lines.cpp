#include "platform/text/Lines.h"

#include <algorithm>
#include <limits>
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

/// What stands between two places where a line may end, without the blanks after it.
struct Word {
    int begin = 0;  // of the clusters
    int end = 0;
    double left = 0;  // where the whole paragraph stands on one line
    double right = 0;
    bool endsSentence = false;
    bool leadsOn = false;  // a number, or a sentence's first word: what follows belongs to it
};

std::vector<Word> findWords(std::u32string_view text, const std::vector<Cluster>& clusters,
                            int begin, int end, const LineRules& rules) {
    constexpr std::u32string_view SENTENCE_ENDS = U".!?…";
    std::vector<Word> words;
    double pen = 0;
    for (int i = begin; i < end; ++i) {
        const Cluster& cluster = clusters[i];
        if (!cluster.blank) {
            if (words.empty()) {
                words.push_back({.begin = begin});  // with the blanks before it
            } else if (mayEndBefore(text, clusters[i - 1], cluster)) {
                words.push_back({.begin = i, .left = pen});
            }
            words.back().end = i + 1;
            words.back().right = pen + cluster.advance;
            const char32_t last = text[cluster.end - 1];
            words.back().endsSentence = SENTENCE_ENDS.find(last) != text.npos;
            words.back().leadsOn = (last >= '0' && last <= '9') ||
                                   (words.size() > 1 && words[words.size() - 2].endsSentence &&
                                    !words.back().endsSentence);
        }
        pen += cluster.advance + spacingAfter(cluster, rules);
    }
    return words;
}

double widthOf(std::span<const Word> line) { return line.back().right - line.front().left; }

/// A single word, or hardly more.
bool isLonely(std::span<const Word> line, double limit) {
    return line.size() == 1 || widthOf(line) < limit / 3;
}

/// How bad a line looks: best when it is full and ends with a sentence, and not when a number is
/// cut off from what it counts, or a sentence after its first word.
double flawOf(std::span<const Word> line, double limit) {
    constexpr double LONELY = 1, SENTENCE = 0.15, CUT_OFF = 0.15;
    const double empty = 1 - widthOf(line) / limit;
    return empty * empty + (isLonely(line, limit) ? LONELY : 0) -
           (line.back().endsSentence ? SENTENCE : 0) + (line.back().leadsOn ? CUT_OFF : 0);
}

/// As few lines as can be, and the best-looking ones among those.
std::vector<Line> findBestLines(std::span<const Word> words, double limit) {
    constexpr double ANOTHER_LINE = 1000;
    struct Way {
        double flaws = 0;
        std::size_t lineBegin = 0;
    };
    std::vector<Way> ways(words.size() + 1);  // to end a line before each word
    for (std::size_t end = 1; end <= words.size(); ++end) {
        ways[end].flaws = std::numeric_limits<double>::infinity();
        for (std::size_t begin = end; begin-- > 0;) {
            const auto line = words.subspan(begin, end - begin);
            if (widthOf(line) > limit + ROUNDING) break;
            const double flaws = ways[begin].flaws + ANOTHER_LINE + flawOf(line, limit);
            if (flaws < ways[end].flaws) ways[end] = {flaws, begin};
        }
    }
    std::vector<Line> lines;
    for (std::size_t end = words.size(); end > 0; end = ways[end].lineBegin) {
        const auto line = words.subspan(ways[end].lineBegin, end - ways[end].lineBegin);
        lines.push_back({line.front().begin, line.back().end, widthOf(line)});
    }
    std::ranges::reverse(lines);
    return lines;
}

/// Where the last line looks lonely, or another one ends with what leads on, breaks those from
/// `first` on anew. They stay as many, and words stay whole. A short sentence may stand alone: it
/// is a joke.
void evenOut(std::u32string_view text, const std::vector<Cluster>& clusters, const LineRules& rules,
             std::size_t first, std::vector<Line>& lines) {
    if (lines.size() - first < 2) return;
    const auto words = findWords(text, clusters, lines[first].begin, lines.back().end, rules);
    const auto beginOf = [&words](const Line& line) {
        return std::ranges::find(words, line.begin, &Word::begin);
    };
    const auto last = beginOf(lines.back());
    const bool isCut = last == words.end() || std::ranges::any_of(words, [&](const Word& word) {
                           return word.right - word.left > rules.limit + ROUNDING;
                       });
    if (isCut) return;
    const bool endsLonely =
        !std::prev(last)->endsSentence && isLonely({last, words.end()}, rules.limit);
    const auto followsCut = [&](const Line& line) { return std::prev(beginOf(line))->leadsOn; };
    if (!endsLonely && std::none_of(lines.begin() + first + 1, lines.end(), followsCut)) return;
    const auto best = findBestLines(words, rules.limit);
    lines.resize(first);
    lines.insert(lines.end(), best.begin(), best.end());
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
