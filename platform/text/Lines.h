#pragma once

#include <string_view>
#include <vector>

#include "platform/text/Shaping.h"

namespace platform {

/// The clusters [begin, end) that stand on one line.
struct Line {
    int begin = 0;
    int end = 0;
    double width = 0;
};

/// What happens where a text doesn't fit: it is cut, or goes on in further lines. Even ones are
/// broken otherwise where a word or two would be left alone on the last.
enum class Wrap { NONE, FULL, EVEN };

/// How far a text may reach, and what happens where it doesn't fit.
struct LineRules {
    double limit = 0;  // infinite when there is none
    Wrap wrap = Wrap::NONE;
    double letterSpacing = 0;
};

/// The space between a cluster and the next one.
double spacingAfter(const Cluster& cluster, const LineRules& rules);

/// Adds the lines of a paragraph, the clusters [begin, end), at least one. A wrapped line ends at a
/// blank, which then stands on no line; a word that is longer than a line is cut.
void breakLines(std::u32string_view text, const std::vector<Cluster>& clusters, int begin, int end,
                const LineRules& rules, std::vector<Line>& lines);

/// The part of an unwrapped line that fits.
Line cut(Line line, const std::vector<Cluster>& clusters, const LineRules& rules);

}  // namespace platform
