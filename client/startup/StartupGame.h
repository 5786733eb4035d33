#pragma once

#include <memory>
#include <string>

#include "base/MultiLoadCallback.h"
#include "client/startup/MasterControlProgram.h"
#include "client/startup/StartupConfig.h"
#include "platform/events/Lifetime.h"

namespace platform {
class Fonts;
}

namespace quill {

/// The composition root: it builds the whole application, waits for the display and the texts, and
/// asks for the first screen.
class StartupGame {
public:
    StartupGame(const StartupMachine& machine, const StartupConfig& config);
    ~StartupGame();

    App& app() { return program_; }
    template <class Class>
    Class& get() {
        return program_.injector().get<Class>();
    }

    /// Fits the interface and the board to the window.
    void resize();

private:
    void mapMachine();
    void mapLocalConfig();
    void startDisplay();
    void buildApplication();
    void fillConfig();
    void addSocketServers();
    void setStoragePrefixes();
    void awaitTexts();
    void start();

    platform::Lifetime life_;
    const StartupMachine& machine_;
    const StartupConfig& config_;
    std::string storagePrefix_;
    std::unique_ptr<platform::Fonts> fonts_;
    MultiLoadCallback join_;
    MasterControlProgram program_;
};

}  // namespace quill
