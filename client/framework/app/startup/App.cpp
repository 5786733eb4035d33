#include "framework/app/startup/App.h"

#include "controller/bus/FastCommandMap.h"
#include "framework/app/AppPauseState.h"
#include "framework/app/localConfig/Config.h"
#include "framework/app/startup/Configurations.h"
#include "framework/input/TapEvents.h"
#include "platform/app/NativeStage.h"

namespace client {

App::App() = default;
App::~App() = default;

FastCommandMap& App::fastCommand() { return injector_.get<FastCommandMap>(); }

void App::startup(const std::vector<Configuration>& configurations, const std::string& os) {
    injector_.get<Config>().os = os;
    ConfigureFramework framework(*this);
    for (const auto& configure : configurations) configure(*this);
    injector_.get<AppPauseState>().setup(&injector_.get<platform::NativeStage>());
    fastCommand().createListenerSingletons();
}

void MasterControlProgram::start(const std::string& os, std::vector<Configuration> first,
                                 const std::vector<Configuration>& last) {
    const Configuration modules[] = {
        configuration<ConfigureController>(),    configuration<ConfigureSocial>(),
        configuration<ConfigureTurns>(),         configuration<ConfigureViews>(),
        configuration<ConfigureNotifications>(), configuration<ConfigureAuth>(),
        configuration<ConfigureRemote>(),        configuration<ConfigureSound>(),
        configuration<ConfigureLocalization>(),  configuration<ConfigureGame>(),
    };
    first.insert(first.end(), std::begin(modules), std::end(modules));
    first.insert(first.end(), last.begin(), last.end());
    startup(first, os);
    injector().get<TapEvents>().init();
}

}  // namespace client
