/*
 * Carries out a script line by line. play() reads the lines and reports what fails; carryOut()
 * splits a line, finds its command, checks the number of words and whether the client still runs,
 * and calls it. The player and the log last from line to line, while the Scene is put together
 * anew for each command.
 */
#include "apps/drive/commands/Driver.h"

#include <fmt/format.h>

#include <algorithm>
#include <istream>
#include <ostream>

#include "apps/drive/commands/Commands.h"
#include "apps/drive/commands/Conditions.h"
#include "apps/drive/commands/LogTail.h"
#include "apps/drive/commands/Scene.h"
#include "platform/app/OffscreenApplication.h"

namespace apps {

using platform::Done;
using platform::done;
using platform::Error;

Driver::Driver(platform::OffscreenApplication& application, Machine& machine, Client& client,
               Player::Time time, LogTail& log, std::ostream& out)
    : application_(application),
      machine_(machine),
      client_(client),
      player_(application, machine, time),
      log_(log),
      out_(out) {}

Done Driver::carryOut(const std::string& line) {
    const auto begin = line.find_first_not_of(" \t\r");
    // Blank lines and remarks count as done. They are sorted out before the split, as front()
    // below needs a word.
    if (begin == line.npos || line[begin] == '#') return done();
    auto words = splitWords(line);
    if (!words) return words.error();
    const std::string name = words->front();
    words->erase(words->begin());
    if (name == "help") {
        out_ << help();
        return done();
    }
    // The iterator outlives the temporary span, which only refers to the table.
    const auto command = std::ranges::find(commands(), name, &Command::name);
    if (command == commands().end()) return Error{"unknown command; \"help\" lists them"};
    if (words->size() < command->least || words->size() > command->most) {
        return Error{fmt::format("usage: {} {}", name, command->usage)};
    }
    if (application_.runtime().exited && !command->afterTheEnd) {
        return Error{"the client has ended"};
    }
    Scene scene{application_, machine_, client_, player_, log_, out_};
    const int errors = application_.runtime().uncaughtErrors;
    const Done result = command->run(scene, *words);
    // A command can succeed while the client throws. With 2 uncaught errors before and 3 after,
    // the line fails with the last one; an error of the command itself goes first.
    if (result && application_.runtime().uncaughtErrors > errors) {
        return Error{"the client failed: " + application_.runtime().lastError};
    }
    return result;
}

bool Driver::play(std::istream& script, const std::string& name, bool person) {
    bool good = true;
    int number = 0;
    // The flags are tested before getline, so a script stops at its first failure with the next
    // line unread. A person may go on, but the result stays false.
    for (std::string line; (good || person) && std::getline(script, line);) {
        ++number;
        const Done result = carryOut(line);
        if (!result) {
            out_ << fmt::format("{}:{}: {}: {}\n", name, number, line, result.error().text);
            good = false;
        }
        // Whoever types or reads at the other end sees the answer before the next line is awaited.
        out_.flush();
    }
    return good;
}

std::string Driver::help() {
    std::string text;
    for (const auto& command : commands()) {
        // Name and usage are joined first, so that the padding covers both: "wheel X Y STEPS" has
        // 15 characters and gets 17 blanks.
        text += fmt::format("  {:<32}{}\n", fmt::format("{} {}", command.name, command.usage),
                            command.effect);
    }
    return text + "A condition is: " + describeConditions() + ".\n";
}

}  // namespace apps
