/*
 * Brings up a match on a screen and drives it with made-up pointer events, so that tests can play
 * cards as a player would. The constructor loads the match, switches to the game state, lets time
 * pass and only then looks up the view of the hand, which tests can inspect. The gestures all end
 * in one helper that sends the stage an event with a place and a pressed flag.
 */
#pragma once

#include <memory>
#include <string>

#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/match/GameView.h"
#include "client/views/sides/DeckPlaces.h"
#include "client/views/sides/FindHud.h"
#include "platform/app/NativeStage.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/state/match/SpellEvent.h"
#include "tests/support/Board.h"

namespace test {

/// The whole screen of a match, on which Ann plays her cards.
class HandOnBoard : public Board {
public:
    explicit HandOnBoard(const json::object& record = matchRecord(),
                         const json::object& state = matchState(),
                         const std::string& os = quill::OS_ANDROID)
        : Board(1136, 640, os) {
        loadMatch(record, state);
        get<quill::StateController>().goToState(quill::States::GAME);
        advance(3);
        hand = quill::findHud<quill::CardsHudView>(get<quill::ViewController>());
    }

    // The card's origin is handed to the feedback before the event goes out, so whoever hears the
    // event finds both card and origin in place.
    quill::HandCard draw(const std::string& name) {
        const quill::HandCard card = match().addSpell("ann", name, {}, false);
        get<quill::CardFeedback>().comesFrom(card, nullptr);
        get<quill::FastEventBus>().send(quill::SpellEvent::LIST_UPDATED);
        return card;
    }

    // Moves there with no button held first, so the pointer is already at the place when it goes
    // down.
    void press(platform::Point place) {
        point(platform::StageEvent::POINTER_MOVED, place, false);
        point(platform::StageEvent::POINTER_DOWN, place, true);
    }
    /// The mouse, with no button held.
    void hover(platform::Point place) { point(platform::StageEvent::POINTER_MOVED, place, false); }
    void rightClick(platform::Point place) {
        hover(place);
        point(platform::StageEvent::RIGHT_CLICK, place, false);
    }
    void moveTo(platform::Point place) { point(platform::StageEvent::POINTER_MOVED, place, true); }
    void release(platform::Point place) { point(platform::StageEvent::POINTER_UP, place, false); }
    // Makes ten even moves with a frame before each: from x 100 to x 200 they go to 110, 120 and
    // so on. The last one ends exactly at the target, where the release follows.
    void drag(platform::Point from, platform::Point to) {
        constexpr int STEPS = 10;
        press(from);
        for (int i = 1; i <= STEPS; ++i) {
            frame();
            moveTo({from.x + (to.x - from.x) * i / STEPS, from.y + (to.y - from.y) * i / STEPS});
        }
        release(to);
    }

    std::shared_ptr<quill::CardsHudView> hand;

private:
    void point(const quill::Event<platform::Pointer>& event, platform::Point place, bool pressed) {
        application.stage().send(event, {place.x, place.y, pressed});
    }
};

}  // namespace test
