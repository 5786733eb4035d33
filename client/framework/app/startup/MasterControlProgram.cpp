#include "framework/app/startup/MasterControlProgram.h"

#include "controller/bus/FastCommandMap.h"
#include "framework/app/AppPauseState.h"
#include "framework/app/Configurations.h"
#include "framework/app/localConfig/Config.h"
#include "framework/input/TapEvents.h"
#include "platform/app/NativeStage.h"

namespace client {

void MasterControlProgram::start(const std::string& os,
                                 const std::vector<Configuration>& ofThisBuild) {
    const Configuration ofAllBuilds[] = {
        configuration<ConfigureController>(),    configuration<ConfigureSocial>(),
        configuration<ConfigureTurns>(),         configuration<ConfigureViews>(),
        configuration<ConfigureNotifications>(), configuration<ConfigureAuth>(),
        configuration<ConfigureRemote>(),        configuration<ConfigureSound>(),
        configuration<ConfigureLocalization>(),  configuration<ConfigureGame>(),
    };
    injector().get<Config>().os = os;
    ConfigureFramework framework(*this);
    for (const auto& configure : ofThisBuild) configure(*this);
    for (const auto& configure : ofAllBuilds) configure(*this);
    injector().get<AppPauseState>().setup(&injector().get<platform::NativeStage>());
    fastCommand().createListenerSingletons();
    injector().get<TapEvents>().init();
}

}  // namespace client
