/*
 * Runs the server and one client at a time over a network in memory, on clocks that move only in
 * advance(). The server lasts as long as the school, while clients come and go through
 * startClient() and endClient(). What remains on the device between them is in storage_ and
 * cache_.
 */
#include "labs/school/School.h"

#include "base/LoggedError.h"
#include "client/framework/app/FastCommandMap.h"
#include "platform/data/Encoding.h"
#include "rules/play/tutorial/NuxModel.h"
#include "server/content/Chance.h"
#include "tests/support/Rules.h"
#include "wire/PayloadKey.h"

namespace test {

// order_ and random_ share the seed but draw separately, so shuffling the start order takes no
// numbers from the client. The client comes last because it needs the ports of the server.
School::School(const char* os, std::uint64_t seed, platform::OffscreenApplication* drawn)
    : os_(os),
      order_(seed),
      random_(seed),
      stage_(drawn ? drawn->stage() : ownStage_),
      runtime_(drawn ? drawn->runtime() : ownRuntime_),
      isDrawn_(drawn),
      packaged_(contentFolder().parent_path() / "build/content"),
      server_({network_, clock_, tweener_, packaged_, log_},
              {.passwordCost = {.memory = 1, .rounds = 1}, .workers = 0, .seed = seed}) {
    startClient();
}

void School::startClient() {
    quill::StartupConfig config;
    config.os = os_;
    config.settings.payloadKey = quill::PAYLOAD_KEY;
    config.servers.host = "127.0.0.1";
    const server::Ports& ports = server_.ports();
    config.servers.apiPort = ports.api;
    config.servers.gamePort = ports.game;
    config.servers.metaPort = ports.meta;
    config.servers.chatPort = ports.chat;
    config.servers.contentPort = ports.content;
    // For the first client the list is still empty; later ones get the order shuffled after the
    // previous start.
    config.configs.push_back([this](quill::App& app) {
        for (const auto* each : selfStarts_) app.fastCommand().selfStart(*each);
    });
    // The client's clock starts at the server's present time. This also destroys the previous
    // clock, so the client using it must have ended.
    time_ = std::make_unique<Time>(clock_.wallTime());
    display_ = std::make_unique<platform::Display>(
        stage_, platform::DisplayOptions{.gpu = isDrawn_, .mouse = os_ == quill::OS_PC});
    client_ = std::make_unique<quill::InitialStartup>(
        quill::StartupMachine{stage_, runtime_, *display_, time_->clock, time_->tweener, line_,
                              *sound_, random_, packaged_, storage_, cache_,
                              [](std::string_view) {}},
        config);
    client_->execute();
    selfStarts_ = get<quill::FastCommandMap>().selfStarts();
    server::shuffle(selfStarts_, order_);
    get<quill::FastEventBus>().listen(
        quill::LOG_ERROR, life_,
        [this](const quill::LoggedError& error) { errors += error.message + "\n"; });
}

void School::endClient() {
    // The client goes first, since it was given a reference to the display.
    client_.reset();
    display_.reset();
}

void School::restartClient() {
    endClient();
    startClient();
}

void School::restartWithoutMemories() {
    endClient();
    // File names are keys in Base64; those that can't be decoded stay.
    for (const std::string& file : storage_.list("")) {
        const auto name = platform::fromBase64(file);
        // That somebody has begun to play is known wherever they log in.
        const bool isLearnt = name && name->find(quill::NuxModel::REPO) != name->npos &&
                              !name->ends_with(quill::NuxModel::FIRST_MATCH);
        if (isLearnt && !storage_.remove(file)) throw std::runtime_error(file);
    }
    startClient();
}

void School::changeDevice() {
    endClient();
    // Emptied in place, while no client is running.
    storage_ = {};
    cache_ = {};
    startClient();
}

void School::cutLine(double seconds) {
    network_.plugIn(false);
    network_.cutAll();
    advance(seconds);
    network_.plugIn(true);
}

void School::advance(double seconds) {
    constexpr double FRAME = 1.0 / 30;
    // Runs whole frames: 0.1 seconds are 3, 0.05 are 2. The hundredth of a frame taken off keeps a
    // rounding error from adding another.
    for (const double end = clock_.seconds() + seconds - FRAME / 100; clock_.seconds() < end;) {
        network_.poll();
        tweener_.advance(FRAME);
        time_->tweener.advance(FRAME);
        sound_->update(FRAME);
        display_->frame(FRAME);
        if (onFrame) onFrame();
    }
}

bool School::wait(const std::function<bool()>& condition, double longest) {
    const double end = clock_.seconds() + longest;
    while (!condition() && clock_.seconds() < end) advance(0.1);
    // Asks again even if it has just held, so a condition that taps does so once more.
    return condition();
}

}  // namespace test
