// Lets somebody do anything anywhere in the game, to find out where it crashes, complains, or takes
// no more touches:
//   wander-lab android|pc SEED SECONDS            with the real server
//   wander-lab android|pc SEED SECONDS rubbish    with one that doesn't always know what it says

#include <fmt/format.h>

#include <cstdlib>
#include <exception>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "client/controller/Layers.h"
#include "client/controller/ScreenLockTracker.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/matchmaking/ScenarioRepository.h"
#include "labs/school/Pupil.h"
#include "tests/support/Rubbish.h"

namespace {

namespace KeyCode = platform::KeyCode;
namespace StageEvent = platform::StageEvent;
using quill::ViewController;

constexpr double LONGEST_LOCK = 90;   // seconds
constexpr double LONGEST_MATCH = 60;  // there are other rooms to see

/// Changes what the server says, forgets it, says it twice, late, or once more when nobody asks.
class Distortion {
public:
    Distortion(test::TappedNetwork& line, std::uint64_t seed) : dice_(seed), rubbish_(seed) {
        line.told = [this](const json::object& message) { return distort(message); };
        line.answered = [this](json::value response) { return answer(std::move(response)); };
    }

private:
    std::vector<json::object> distort(const json::object& message) {
        rubbish_.remember(message);
        std::vector<json::object> heard = {message};
        const std::size_t kind = dice_.below(50);
        if (kind < 3) rubbish_.spoil(heard[0]);
        if (kind == 3 || kind == 4) heard.clear();
        if (kind == 5) heard.push_back(message);
        if ((kind == 6 || kind == 7) && !earlier_.empty()) {
            heard.push_back(earlier_[dice_.below(earlier_.size())]);
            if (kind == 7) rubbish_.spoil(heard.back());
        }
        // What was forgotten may still come.
        if (earlier_.size() < MOST_KNOWN) {
            earlier_.push_back(message);
        } else {
            earlier_[dice_.below(earlier_.size())] = message;
        }
        return heard;
    }

    json::value answer(json::value response) {
        // The game's content is taken as it comes, and checked when it is made.
        if (!response.is_object() || response.get_object().contains("locale")) return response;
        rubbish_.remember(response);
        if (dice_.below(20) == 0) rubbish_.spoil(response.get_object());
        return dice_.below(100) == 0 ? rubbish_.anything() : response;
    }

    static constexpr std::size_t MOST_KNOWN = 100;

    platform::Random dice_;
    test::Rubbish rubbish_;
    std::vector<json::object> earlier_;
};

class Wanderer {
public:
    Wanderer(const char* os, std::uint64_t seed, bool hearsRubbish)
        : school_(os, seed), pupil_(school_, seed), random_(seed) {
        if (hearsRubbish) distortion_.emplace(school_.line(), seed);
    }

    /// What is wrong at the end; empty if nothing is.
    std::string wander(double seconds) {
        if (!pupil_.comeIn()) return "doesn't come in";
        pupil_.leave();
        while (school_.seconds() < seconds) {
            graduate();
            doAnything();
            if (!pupil_.isPlaying()) outsideAt_ = school_.seconds();
            if (school_.seconds() > outsideAt_ + LONGEST_MATCH) pupil_.leave();
            if (isStuck()) return "takes no touches any more at " + whereabouts();
            ++seen_[whereabouts()];
        }
        // Of rubbish it may well complain.
        return distortion_ ? std::string() : school_.errors;
    }
    std::string summary() const {
        std::string text;
        for (const auto& [place, times] : seen_) text += fmt::format("{:6} {}\n", times, place);
        return text;
    }
    std::string whereabouts() {
        std::string place = get<quill::StateController>().state();
        for (const auto& window : get<ViewController>().getWindowView().getAll()) {
            place += " " + window;
        }
        return place;
    }
    double seconds() const { return school_.seconds(); }

private:
    template <class Class>
    Class& get() {
        return school_.get<Class>();
    }
    int below(int count) { return int(random_.below(std::uint64_t(count))); }
    platform::Point anywhere() {
        return {double(below(school_.stage().width())), double(below(school_.stage().height()))};
    }

    /// Whoever still has lessons before them gets nowhere else. The server knows better, and says
    /// so now and then.
    void graduate() {
        auto& scenarios = get<quill::ScenarioCompletedModel>();
        const auto next = [&] { return scenarios.getNext(scenarios.TUTORIAL); };
        if (!next() || !scenarios.isLoaded() || !pupil_.isHome()) return;
        while (const auto* lesson = next()) scenarios.markComplete(lesson->name);
        school_.send(quill::StateEvent::RELOAD, {quill::States::START_SCREEN});
        school_.advance(3);
    }

    void doAnything() {
        const int kind = below(1000);
        if (kind < 700) return pupil_.tap(anywhere());
        if (kind < 780) return pupil_.drag(anywhere(), anywhere());
        if (kind < 820) {
            const auto place = anywhere();
            return school_.stage().send(StageEvent::WHEEL, {place.x, place.y, below(7) - 3.0});
        }
        if (kind < 840) {
            const auto place = anywhere();
            return school_.stage().send(StageEvent::RIGHT_CLICK, {place.x, place.y, false});
        }
        if (kind < 900) return pressAnything();
        if (kind < 985) return school_.advance(below(8));
        if (kind < 990) return resize();
        if (kind < 995) return school_.cutLine(below(20));
        // Its door opens late.
        if (kind < 998 && pupil_.isHome()) {
            return get<quill::StateController>().goToState(quill::States::DRAFT_MAIN);
        }
        school_.restartClient();
        pupil_.comeIn();
    }
    void pressAnything() {
        constexpr int KEYS[] = {KeyCode::ESCAPE, KeyCode::RETURN,   KeyCode::SPACE, KeyCode::TAB,
                                KeyCode::LEFT,   KeyCode::RIGHT,    KeyCode::UP,    KeyCode::DOWN,
                                KeyCode::DELETE, KeyCode::BACKSPACE};
        const int key = below(30);
        if (key < int(std::size(KEYS))) {
            school_.stage().pressKey({.code = KEYS[key]});
            school_.stage().send(StageEvent::KEY_UP, {.code = KEYS[key]});
            return;
        }
        const char letter = char('a' + below(26));
        school_.stage().pressKey({.code = letter - 32});
        if (school_.stage().takesText()) {
            school_.stage().send(StageEvent::TEXT_TYPED, {std::string(1, letter)});
        }
        school_.stage().send(StageEvent::KEY_UP, {.code = letter - 32});
    }
    void resize() {
        constexpr std::pair<int, int> SIZES[] = {
            {1406, 852}, {1024, 768}, {1920, 1080}, {1600, 720}, {800, 600}};
        const auto [width, height] = SIZES[below(int(std::size(SIZES)))];
        school_.stage().resizeWindow(width, height);
    }

    bool isStuck() {
        if (!get<ViewController>().isLocked()) freeAt_ = school_.seconds();
        return school_.seconds() > freeAt_ + LONGEST_LOCK;
    }

    test::School school_;
    test::Pupil pupil_;
    platform::Random random_;
    std::optional<Distortion> distortion_;
    std::map<std::string, int> seen_;
    double freeAt_ = 0;
    double outsideAt_ = 0;
};

}  // namespace

int main(int count, char** words) {
    if (count != 4 && count != 5) {
        fmt::print(stderr, "wander-lab android|pc SEED SECONDS [rubbish]\n");
        return 2;
    }
    Wanderer wanderer(words[1], std::strtoull(words[2], nullptr, 10), count == 5);
    std::string fault;
    try {
        fault = wanderer.wander(std::atof(words[3]));
    } catch (const std::exception& error) {
        fault = fmt::format("{} at {}", error.what(), wanderer.whereabouts());
    }
    fmt::print("{}{} {}: {}\n", wanderer.summary(), words[1], words[2],
               fault.empty() ? "nothing wrong" : fault);
    return fault.empty() ? 0 : 1;
}
