#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "core/game/gameplay/actions/ActionEvent.h"
#include "core/game/headless/HeadlessMatch.h"

namespace test {

/// Hears how the actions of a match end, in their order.
class Ends {
public:
    explicit Ends(client::HeadlessMatch& match) {
        auto& bus = match.get<client::FastEventBus>();
        const auto note = [this](std::vector<client::Action>& list) {
            return [this, &list](const client::Action& action) {
                list.push_back(action);
                all.push_back(action);
            };
        };
        bus.listen(client::ActionEvent::DISPLAY_COMPLETE, life_, note(complete));
        bus.listen(client::ActionEvent::DISPLAY_SKIPPED, life_, note(skipped));
    }

    /// How often the action has ended.
    std::ptrdiff_t of(const client::Action& action) const {
        return std::ranges::count(all, action);
    }
    /// "move attack "
    std::string types() const {
        std::string text;
        for (const client::Action& action : all) text += std::string(action->type()) + " ";
        return text;
    }

    std::vector<client::Action> all;
    std::vector<client::Action> complete;
    std::vector<client::Action> skipped;

private:
    platform::Lifetime life_;
};

}  // namespace test
