#include <gtest/gtest.h>

#include "client/views/board/AnimationManager.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

/// Shows something that takes a second, with a blow after half of it.
class Showing : public test::Client {
public:
    Showing() {
        id = manager.start([this] { told += "done "; }, [this] { told += "impact "; });
        manager.later(id, 0.5, [this] { manager.tellImpact(id); });
        manager.later(id, 1, [this] { manager.complete(id); });
    }

    AnimationManager& manager = get<AnimationManager>();
    AnimationManager::Id id;
    std::string told;
};

TEST(AnimationManager, WhoWaitsIsToldOnceWhateverHappens) {
    const struct {
        const char* name;
        double when;  // the event comes
        const Event<>* event;
        const char* told;
    } rows[] = {
        {"to its end", 2, nullptr, "impact done "},
        {"cancelled before the blow", 0.2, &ActionPlaybackEvent::CANCEL, "impact done "},
        {"cancelled after the blow", 0.7, &ActionPlaybackEvent::CANCEL, "impact done "},
        {"the match is reset", 0.2, &MatchEvent::RESET, ""},
        {"the match is reset after the blow", 0.7, &MatchEvent::RESET, "impact "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Showing showing;
        showing.advance(row.when);
        if (row.event) showing.send(*row.event);
        EXPECT_FALSE(showing.manager.isAnimating());
        showing.advance(2);
        EXPECT_EQ(showing.told, row.told);
    }
}

TEST(AnimationManager, WhatACallbackStartsSurvivesTheCancelling) {
    test::Client client;
    auto& manager = client.get<AnimationManager>();
    int ends = 0;
    manager.start([&] { manager.start([&] { ++ends; }); });
    client.send(ActionPlaybackEvent::CANCEL);
    EXPECT_TRUE(manager.isAnimating());
    EXPECT_EQ(ends, 0);
}

}  // namespace
}  // namespace quill
