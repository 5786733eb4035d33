/*
 * Puts the application together in one call: it runs the configurations, then has the registered
 * objects built. The configurations only need to be constructed, and what they register stays in
 * the App they are given.
 */
#include "client/startup/MasterControlProgram.h"

#include "client/framework/app/AppPauseState.h"
#include "client/framework/app/FastCommandMap.h"
#include "client/framework/config/Config.h"
#include "client/framework/input/TapEvents.h"
#include "client/startup/Configurations.h"
#include "platform/app/NativeStage.h"

namespace quill {

void MasterControlProgram::start(const std::string& os,
                                 const std::vector<Configuration>& ofThisBuild) {
    const Configuration ofAllBuilds[] = {
        configuration<ConfigureRules>(),         configuration<ConfigureController>(),
        configuration<ConfigureSocial>(),        configuration<ConfigureViews>(),
        configuration<ConfigureNotifications>(), configuration<ConfigureAuth>(),
        configuration<ConfigureRemote>(),        configuration<ConfigureSound>(),
        configuration<ConfigureLocalization>(),  configuration<ConfigureGame>(),
    };
    // Set before the first configuration, so that each of them can read the platform from Config.
    injector().get<Config>().os = os;
    // The framework comes first, as the others build on it. Being a local, it lives until start()
    // returns, while the others vanish as soon as they are constructed.
    ConfigureFramework framework(*this);
    for (const auto& configure : ofThisBuild) configure(*this);
    for (const auto& configure : ofAllBuilds) configure(*this);
    injector().get<AppPauseState>().setup(&injector().get<platform::NativeStage>());
    // Must follow all configurations, or a class named by a later one would be missed.
    fastCommand().createListenerSingletons();
    injector().get<TapEvents>().init();
}

}  // namespace quill
