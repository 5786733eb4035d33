/*
 * Turns the words of a script into a question that can be asked over and over. readCondition()
 * finds the kind by its name and returns a function that looks at the client afresh on each call:
 * an empty answer means that the condition holds, any other says what there is instead. A leading
 * "no" turns the answer round.
 */
#include "apps/drive/commands/Conditions.h"

#include <fmt/format.h>

#include <algorithm>

#include "apps/common/Client.h"
#include "apps/common/Machine.h"
#include "apps/drive/commands/LogTail.h"
#include "apps/drive/commands/Scene.h"
#include "apps/drive/commands/Tree.h"
#include "platform/app/OffscreenApplication.h"

namespace apps {
namespace {

// Each answers with nothing when the condition holds, else with what there is instead.

std::string state(Scene& scene, const std::string& wanted) {
    const std::string state = scene.client.state();
    // The whole name has to match, so "start" doesn't hold for "start_screen".
    return state == wanted ? "" : fmt::format("the state is \"{}\"", state);
}

std::string text(Scene& scene, const std::string& wanted) {
    const auto found = findLabelled(scene.machine.display, wanted);
    return found ? "" : fmt::format("nothing in sight shows or is named {}", quote(wanted));
}

std::string log(Scene& scene, const std::string& wanted) {
    // Looks at the lines without taking them, unlike the log command, since a waiting script asks
    // this many times.
    const bool found = std::ranges::any_of(
        scene.log.lines(), [&](const std::string& line) { return line.find(wanted) != line.npos; });
    return found ? "" : fmt::format("no new line of the log holds {}", quote(wanted));
}

std::string sockets(Scene& scene, const std::string& wanted) {
    const std::string sockets = scene.client.sockets();
    // A part is enough: "chat closed" is found in "game authenticated, chat closed".
    return sockets.find(wanted) != sockets.npos ? "" : "the sockets are: " + sockets;
}

std::string opened(Scene& scene, const std::string& wanted) {
    const auto& opened = scene.application.runtime().opened;
    // Here a whole entry has to be equal; a part of an address isn't enough.
    if (std::ranges::find(opened, wanted) != opened.end()) return "";
    return "the client opened: " + join(opened);
}

std::string ended(Scene& scene, const std::string&) {
    return scene.application.runtime().exited ? "" : "the client is still running";
}

constexpr struct {
    std::string_view name;
    std::string_view value;
    std::string (*missing)(Scene&, const std::string&);
} CONDITIONS[] = {
    {"state", "NAME", state},     {"text", "TEXT-OR-NAME", text}, {"log", "PART-OF-A-LINE", log},
    {"sockets", "PART", sockets}, {"opened", "ADDRESS", opened},  {"ended", "", ended},
};

}  // namespace

platform::Result<Condition> readCondition(Scene& scene, const Words& words) {
    auto word = words.begin();
    // Only the first word can negate, so "state no" asks for a state with the name "no".
    const bool negated = word != words.end() && *word == "no";
    if (negated) ++word;
    const auto* kind = word == words.end()
                           ? std::end(CONDITIONS)
                           : std::ranges::find(CONDITIONS, *word, [](auto& c) { return c.name; });
    // No word at all and an unknown word both end here, and the error lists what can be asked.
    if (kind == std::end(CONDITIONS)) {
        return platform::Error{"what for? " + describeConditions()};
    }
    ++word;
    std::string wanted;
    if (!kind->value.empty()) {
        if (word == words.end()) {
            return platform::Error{fmt::format("{} needs {}", kind->name, kind->value)};
        }
        // Steps past the value, so that the rest begins behind it: "no text Play 5" wants "Play"
        // and leaves "5" to the caller.
        wanted = *word++;
    }
    // The function outlives this call, so it copies wanted and negated, and kind points into a
    // constant table. The scene is held by reference and has to live longer than the Condition.
    const auto missing = [&scene, kind, wanted, negated] {
        const std::string instead = kind->missing(scene, wanted);
        if (!negated) return instead;
        // The kind's own answer is empty just when the negated condition fails, so the message has
        // to be made here.
        return instead.empty() ? fmt::format("there is {} {}", kind->name, quote(wanted)) : "";
    };
    return Condition{missing, Words(word, words.end())};
}

std::string describeConditions() {
    std::string text;
    for (const auto& condition : CONDITIONS) {
        text += fmt::format("{}{}{}{}", text.empty() ? "" : ", ", condition.name,
                            condition.value.empty() ? "" : " ", condition.value);
    }
    return text + "; each also with \"no\" before it";
}

}  // namespace apps
