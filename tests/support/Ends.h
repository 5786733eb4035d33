/*
 * Keeps a record of the actions of a headless match as they end, by listening on the match's event
 * bus. Each ending is filed twice: in the common list, in order of arrival, and in the list for
 * its kind, complete or skipped. The listeners point into the object, so it has to stay where it
 * was built.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "rules/play/HeadlessMatch.h"
#include "rules/state/actions/ActionEvent.h"

namespace test {

/// Hears how the actions of a match end, in their order.
class Ends {
public:
    explicit Ends(quill::HeadlessMatch& match) {
        auto& bus = match.get<quill::FastEventBus>();
        const auto note = [this](std::vector<quill::Action>& list) {
            return [this, &list](const quill::Action& action) {
                list.push_back(action);
                all.push_back(action);
            };
        };
        bus.listen(quill::ActionEvent::DISPLAY_COMPLETE, life_, note(complete));
        bus.listen(quill::ActionEvent::DISPLAY_SKIPPED, life_, note(skipped));
    }

    /// How often the action has ended.
    std::ptrdiff_t of(const quill::Action& action) const { return std::ranges::count(all, action); }
    /// "move attack "
    std::string types() const {
        std::string text;
        for (const quill::Action& action : all) text += std::string(action->type()) + " ";
        return text;
    }

    std::vector<quill::Action> all;
    std::vector<quill::Action> complete;
    std::vector<quill::Action> skipped;

private:
    // Declared after the lists, so it is destroyed before the lists that the listeners write to.
    platform::Lifetime life_;
};

}  // namespace test
