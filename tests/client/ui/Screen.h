/*
 * Gives tests of views a running client with an empty screen. Building a Screen starts the client
 * on a network in memory, shows BlankScreen in the state MY_CARDS and hides the windows. Tests
 * then add parts to the view and send pointer events in points of the stage. Except in tap and
 * resize no time passes by itself, so a test has to advance the client.
 */
#pragma once

#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/views/ViewComponent.h"
#include "platform/app/NativeStage.h"
#include "tests/support/WholeClient.h"

namespace test {

/// A screen that a test fills by calling its words from outside.
class BlankScreen : public quill::ViewComponent {
public:
    using Composer::add;
    using Composer::addButton;
    using Composer::addGroup;
    using Composer::addImage;
    using Composer::addList;
    using Composer::addPart;
    using Composer::addScrolled;
    using Composer::addSwitch;
    using Composer::addText;
    using ViewComponent::addComponent;
    using ViewComponent::dock;

protected:
    // Draws nothing; tests add their parts once the view is shown.
    void compose() override {}
};

/// A client that shows a blank screen.
struct Screen {
    // Declared before the client, which is built on it and so is destroyed first.
    platform::MemoryNetwork network;
    WholeClient client{network};
    std::shared_ptr<BlankScreen> view;

    Screen() {
        client.advance(3);
        // The state must know its view before it is shown, and the view can be found after that.
        client.get<quill::StateMap>().add<BlankScreen>(quill::States::MY_CARDS);
        client.show(quill::States::MY_CARDS);
        view = client.get<quill::ViewController>().findView<BlankScreen>();
        client.get<quill::WindowController>().hideAll();  // there is no server
        client.stage.limitWindow(8192, 8192);
    }

    void press(platform::Point place) {
        client.stage.send(platform::StageEvent::POINTER_DOWN, {place.x, place.y, true});
    }
    // Pass false for a mouse that moves with no button down.
    void moveTo(platform::Point place, bool pressed = true) {
        client.stage.send(platform::StageEvent::POINTER_MOVED, {place.x, place.y, pressed});
    }
    void release(platform::Point place) {
        client.stage.send(platform::StageEvent::POINTER_UP, {place.x, place.y, false});
    }
    // No time passes after the release; a test that waits for an animation must advance the client
    // itself.
    void tap(platform::Point place) {
        press(place);
        client.advance(0.05);
        release(place);
    }
    void resize(int width, int height) {
        client.stage.resizeWindow(width, height);
        client.advance(0.1);
    }
};

}  // namespace test
