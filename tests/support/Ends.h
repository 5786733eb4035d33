#pragma once

#include <algorithm>
#include <vector>

#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/headless/HeadlessMatch.h"

namespace test {

/// Hears how the actions of a match end.
class Ends {
public:
    explicit Ends(client::HeadlessMatch& match) {
        auto& bus = match.get<client::FastEventBus>();
        const auto note = [](std::vector<client::Action>& list) {
            return [&list](const client::Action& action) { list.push_back(action); };
        };
        bus.listen(client::ActionEvent::DISPLAY_COMPLETE, life_, note(complete));
        bus.listen(client::ActionEvent::DISPLAY_SKIPPED, life_, note(skipped));
    }

    /// How often the action has ended.
    std::ptrdiff_t of(const client::Action& action) const {
        return std::ranges::count(complete, action) + std::ranges::count(skipped, action);
    }

    std::vector<client::Action> complete;
    std::vector<client::Action> skipped;

private:
    platform::Lifetime life_;
};

}  // namespace test
