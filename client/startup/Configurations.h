#pragma once

#include "client/framework/app/AppConfiguration.h"

namespace quill {

// The module configurations, in the order in which they run. Each is constructed once with the
// application and does all its work there, in a file of its own; those of a few lines lie together
// in Configurations.cpp.

class ConfigureFramework : AppConfiguration {
public:
    explicit ConfigureFramework(App& app);
};
class ConfigureEngineMain : AppConfiguration {
public:
    explicit ConfigureEngineMain(App& app);
};
class ConfigureStorage : AppConfiguration {
public:
    explicit ConfigureStorage(App& app);
};
class ConfigureUpdater : AppConfiguration {
public:
    explicit ConfigureUpdater(App& app);
};

// Those of this build.
class ConfigureAndroidNotifications : AppConfiguration {
public:
    explicit ConfigureAndroidNotifications(App& app);
};
class ConfigureText : AppConfiguration {
public:
    explicit ConfigureText(App& app);
};
class ConfigureApplicationRating : AppConfiguration {
public:
    explicit ConfigureApplicationRating(App& app);
};
class ConfigureAnalytics : AppConfiguration {
public:
    explicit ConfigureAnalytics(App& app) : AppConfiguration(app) {}
};
class ConfigureAPKExpansionFiles : AppConfiguration {
public:
    explicit ConfigureAPKExpansionFiles(App& app) : AppConfiguration(app) {}
};
class ConfigureGameServices : AppConfiguration {
public:
    explicit ConfigureGameServices(App& app) : AppConfiguration(app) {}
};

class ConfigureRules : AppConfiguration {
public:
    explicit ConfigureRules(App& app);
};
class ConfigureController : AppConfiguration {
public:
    explicit ConfigureController(App& app);
};
class ConfigureSocial : AppConfiguration {
public:
    explicit ConfigureSocial(App& app);
};
class ConfigureViews : AppConfiguration {
public:
    explicit ConfigureViews(App& app);
};
class ConfigureNotifications : AppConfiguration {
public:
    explicit ConfigureNotifications(App& app);
};
class ConfigureAuth : AppConfiguration {
public:
    explicit ConfigureAuth(App& app);
};
class ConfigureRemote : AppConfiguration {
public:
    explicit ConfigureRemote(App& app);
};
class ConfigureSound : AppConfiguration {
public:
    explicit ConfigureSound(App& app);
};
class ConfigureLocalization : AppConfiguration {
public:
    explicit ConfigureLocalization(App& app);
};
class ConfigureGame : AppConfiguration {
public:
    explicit ConfigureGame(App& app);
};

}  // namespace quill
