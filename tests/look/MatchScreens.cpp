// Keeps pictures of the screen of a match in each phase, for those who make or change it.

#include <fmt/format.h>

#include <filesystem>
#include <fstream>
#include <functional>

#include "controller/bus/StateEvent.h"
#include "controller/bus/States.h"
#include "core/game/gameplay/actions/PlayerGameControlsEvent.h"
#include "core/game/gameplay/turns/TurnEvent.h"
#include "core/user/User.h"
#include "platform/display/Texture.h"
#include "tests/support/Board.h"

namespace {

// The constructor builds a whole match, so a picture function has only to act with send() and
// tap() and store the result with keep().
class Screens : public test::Board {
public:
    // The record and the user's name are set before the units are placed, and the state changes to
    // GAME once the board is filled.
    Screens(std::filesystem::path folder, int width, int height)
        : Board(width, height), folder_(std::move(folder)) {
        std::filesystem::create_directories(folder_);
        match().current()->load(record());
        get<client::User>().setName("Philippa");
        unit("shield_knight", "ann", 15, 12);
        unit("archer", "ann", 14, 13);
        unit("priest", "ann", 12, 14);
        building("guard_tower", "ann", 13, 10);
        unit("captain_honk", "ben", 16, 12);
        unit("snail_corsair", "ben", 18, 10);
        unit("cannoneer", "ben", 18, 11);
        send(client::StateEvent::SWITCH_STATE, {client::States::GAME});
        advance(2);
    }

    // The identity type keeps data out of template deduction, so Data comes from the event alone.
    // Without it a braced list such as {client::States::GAME} could not be passed.
    template <class Data>
    void send(const client::Event<Data>& event, std::type_identity_t<Data> data = {}) {
        get<client::FastEventBus>().send(event, data);
    }
    // Renders first, so that the screenshot shows the board as it is now. The name own-turn gives
    // own-turn.png, and a file of that name is replaced.
    void keep(const char* name) {
        display.render();
        std::ofstream(folder_ / fmt::format("{}.png", name), std::ios::binary)
            << platform::encodePng(display.screenshot());
    }
    /// A touch at a place in pixels.
    void tap(double x, double y) {
        // A frame runs after the press and another after the release, so that the two are not
        // handled within one frame.
        auto& stage = application.stage();
        stage.send(platform::StageEvent::POINTER_DOWN, {x, y, true});
        frame();
        stage.send(platform::StageEvent::POINTER_UP, {x, y, true});
        frame();
    }

private:
    static json::object record() {
        json::object record = test::matchRecord();
        record["oppName"] = "Rosamund";
        return record;
    }

    std::filesystem::path folder_;
};

void takePictures(Screens& screens) { screens.keep("own-turn"); }

}  // namespace

int main(int count, char** arguments) {
    // The count includes the program's own name: 2 means a folder alone, 4 a folder with both
    // sizes. A width without a height is refused.
    if (count != 2 && count != 4) {
        fmt::print(stderr, "match-screens FOLDER [WIDTH HEIGHT]\n");
        return 2;
    }
    Screens screens(arguments[1], count == 4 ? std::stoi(arguments[2]) : 1136,
                    count == 4 ? std::stoi(arguments[3]) : 640);
    takePictures(screens);
}
