#pragma once

#include "client/framework/app/App.h"

namespace quill {

// The module configurations, in the order in which they run. Each is constructed once with the
// application and does all its work there, in a file of its own; those of a few lines lie together
// in Configurations.cpp.

struct ConfigureFramework : AppConfiguration {
    explicit ConfigureFramework(App& app);
};
struct ConfigureEngineMain : AppConfiguration {
    explicit ConfigureEngineMain(App& app);
};
struct ConfigureStorage : AppConfiguration {
    explicit ConfigureStorage(App& app);
};
struct ConfigureUpdater : AppConfiguration {
    explicit ConfigureUpdater(App& app);
};

// Those of this build.
struct ConfigureAndroidNotifications : AppConfiguration {
    explicit ConfigureAndroidNotifications(App& app);
};
struct ConfigureText : AppConfiguration {
    explicit ConfigureText(App& app);
};
struct ConfigureApplicationRating : AppConfiguration {
    explicit ConfigureApplicationRating(App& app);
};
struct ConfigureAnalytics : AppConfiguration {
    explicit ConfigureAnalytics(App& app) : AppConfiguration(app) {}
};
struct ConfigureAPKExpansionFiles : AppConfiguration {
    explicit ConfigureAPKExpansionFiles(App& app) : AppConfiguration(app) {}
};
struct ConfigureGameServices : AppConfiguration {
    explicit ConfigureGameServices(App& app) : AppConfiguration(app) {}
};

struct ConfigureRules : AppConfiguration {
    explicit ConfigureRules(App& app);
};
struct ConfigureController : AppConfiguration {
    explicit ConfigureController(App& app);
};
struct ConfigureSocial : AppConfiguration {
    explicit ConfigureSocial(App& app);
};
struct ConfigureViews : AppConfiguration {
    explicit ConfigureViews(App& app);
};
struct ConfigureNotifications : AppConfiguration {
    explicit ConfigureNotifications(App& app);
};
struct ConfigureAuth : AppConfiguration {
    explicit ConfigureAuth(App& app);
};
struct ConfigureRemote : AppConfiguration {
    explicit ConfigureRemote(App& app);
};
struct ConfigureSound : AppConfiguration {
    explicit ConfigureSound(App& app);
};
struct ConfigureLocalization : AppConfiguration {
    explicit ConfigureLocalization(App& app);
};
struct ConfigureGame : AppConfiguration {
    explicit ConfigureGame(App& app);
};

}  // namespace quill
