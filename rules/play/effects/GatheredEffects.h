#pragma once

#include <boost/container/small_vector.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/EffectSources.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class MatchContent;

/// What one query counts: entries that lie on a piece, and effects that reach it, in the order in
/// which they take up the stacks that their definition allows.
class GatheredEffects {
public:
    /// An empty kind stands for all kinds.
    GatheredEffects(const MatchContent& content, std::string_view kind)
        : content_(content), kind_(kind) {}

    void addOwn(const ICombatObjectInstance& piece, std::int32_t minDuration = 1);
    void add(const ReachingEffects& effects) {
        for (const auto& [effect, times] : effects) add(*effect, times);
    }
    void add(const Effect& effect, std::int32_t times = 1);

    void capStacks();
    /// By the priority of the definitions, then by value; texts, which have none, after numbers.
    void sort();

    double sum() const;
    double product() const;
    std::vector<std::string> texts() const;

private:
    struct Entry {
        const Effect* definition;  // null when the version doesn't know it
        const Effect::Kind* kind;  // null when the definition doesn't have it
        double value;
        std::string_view text;
        std::int32_t stack;
    };

    const MatchContent& content_;
    std::string_view kind_;
    boost::container::small_vector<Entry, 16> entries_;
};

}  // namespace quill
