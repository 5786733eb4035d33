#pragma once

#include <memory>
#include <string>

#include "controller/bus/States.h"
#include "controller/state/StateController.h"
#include "core/game/gameplay/spells/CardScreenPosition.h"
#include "platform/app/NativeStage.h"
#include "tests/support/Board.h"
#include "views/game/GameView.h"
#include "views/game/cards/GetPlayerDeckScreenSource.h"
#include "views/game/hud/FindHud.h"
#include "views/game/hud/hand/CardsHudView.h"

namespace test {

/// The whole screen of a match, on which Ann plays her cards.
class HandOnBoard : public Board {
public:
    explicit HandOnBoard(const json::object& record = matchRecord(),
                         const json::object& state = matchState()) {
        loadMatch(record, state);
        get<client::StateController>().goToState(client::States::GAME);
        advance(3);
        hand = client::findHud<client::CardsHudView>(get<client::ViewController>());
    }

    client::HandCard draw(const std::string& name) {
        return match().addSpell("ann", name, {},
                                std::make_shared<client::CardScreenPosition>(
                                    get<client::GetPlayerDeckScreenSource>().get()));
    }

    void press(platform::Point place) {
        point(platform::StageEvent::POINTER_MOVED, place, false);
        point(platform::StageEvent::POINTER_DOWN, place, true);
    }
    void moveTo(platform::Point place) { point(platform::StageEvent::POINTER_MOVED, place, true); }
    void release(platform::Point place) { point(platform::StageEvent::POINTER_UP, place, false); }
    void drag(platform::Point from, platform::Point to) {
        constexpr int STEPS = 10;
        press(from);
        for (int i = 1; i <= STEPS; ++i) {
            frame();
            moveTo({from.x + (to.x - from.x) * i / STEPS, from.y + (to.y - from.y) * i / STEPS});
        }
        release(to);
    }

    std::shared_ptr<client::CardsHudView> hand;

private:
    void point(const client::Event<platform::Pointer>& event, platform::Point place, bool pressed) {
        application.stage().send(event, {place.x, place.y, pressed});
    }
};

}  // namespace test
