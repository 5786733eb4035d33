/*
 * Builds the client and brings it to its first screen in two phases. The constructor maps the
 * machine into the injector, works out the environment, starts the display, runs the
 * configurations and sets up servers and storage; later steps ask for what earlier ones mapped, so
 * their order counts. One join with three named items holds back the second phase, start(), until
 * the constructor's work, the display and the texts are all done. Fitting to the window stands
 * apart: resize() turns the window's size into scales and a screen rectangle.
 */
#include "client/startup/StartupGame.h"

#include <algorithm>

#include "base/Debug.h"
#include "base/FastEventBus.h"
#include "client/controller/Layers.h"
#include "client/controller/StateController.h"
#include "client/core/loading/LocalXMLDataLoader.h"
#include "client/core/session/SocketConnectionsManager.h"
#include "client/framework/assets/AssetFiles.h"
#include "client/framework/assets/FontStrategy.h"
#include "client/framework/assets/LocalFontLoader.h"
#include "client/framework/assets/PictureDecoder.h"
#include "client/framework/assets/SoundLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/config/Config.h"
#include "client/framework/config/LocalConfig.h"
#include "client/framework/config/ServerEnvironment.h"
#include "client/framework/config/StorageFolders.h"
#include "client/framework/display/DisplayControl.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/localization/LocalizationEvent.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/sockets/SocketService.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/storage/ILocalStorage.h"
#include "client/framework/storage/ISafeLocalStorage.h"
#include "client/startup/Configurations.h"
#include "client/startup/ErrorReports.h"
#include "client/startup/InitialStartup.h"
#include "client/ui/Letterbox.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/display/Display.h"
#include "platform/files/Files.h"
#include "platform/text/Font.h"
#include "rules/state/outside/RuleSwitches.h"

namespace quill {

namespace {

constexpr const char* ASSETS = "assets";
constexpr const char* DISPLAY = "display";
constexpr const char* TEXT = "text";

}  // namespace

StartupGame::StartupGame(const StartupMachine& machine, const StartupConfig& config)
    : machine_(machine),
      config_(config),
      storagePrefix_(config.localStoragePrefix),
      fonts_(std::make_unique<platform::Fonts>(machine.display)),
      join_(life_.guard([this] { start(); })) {
    // All three items are added before any step can complete one. Otherwise the first to complete
    // could find nothing else open and set off start() halfway through the constructor.
    for (const char* item : {ASSETS, DISPLAY, TEXT}) join_.add(item);
    mapMachine();
    mapLocalConfig();
    startDisplay();
    buildApplication();
    fillConfig();
    addSocketServers();
    setStoragePrefixes();
    awaitTexts();
    // Completed last, so that start() can't run before the servers and the storage prefixes are
    // set, even when the display and the texts were ready at once.
    join_.completeItem(ASSETS);
}

// Defaulted here because the header only declares platform::Fonts, and the unique_ptr needs the
// whole type to delete it.
StartupGame::~StartupGame() = default;

void StartupGame::mapMachine() {
    auto& injector = program_.injector();
    injector.mapInstance(machine_.stage);
    injector.mapInstance(machine_.runtime);
    injector.mapInstance(machine_.display);
    injector.mapInstance(machine_.clock);
    injector.mapInstance(machine_.tweener);
    injector.mapInstance(machine_.network);
    injector.mapInstance(machine_.sound);
    injector.mapInstance(machine_.random);
    injector.mapInstance(*fonts_);
    injector.mapInstance(std::make_shared<PackagedFiles>(machine_.packaged));
    injector.mapInstance(std::make_shared<StorageFolders>(machine_.storage, machine_.cache));
    injector.mapInstance(std::make_shared<BuildSettings>(config_.settings));
    get<Debug>().writeTo(machine_.trace);
}

void StartupGame::mapLocalConfig() {
    const auto table = machine_.packaged.read("tables/configuration.xml");
    // Only a PC build consults the storage for its environment; the others take the configured one
    // as it is.
    const std::string environment =
        config_.pc() ? ServerEnvironment::atStart(machine_.storage, config_.serverEnv)
                     : config_.serverEnv;
    // A table that can't be read is passed on as empty text, and the start goes on.
    const auto localConfig = std::make_shared<LocalConfig>(
        table.valueOr(""),
        LocalConfig::Build{environment, machine_.runtime.osName(), config_.pc(), config_.isLocal},
        config_.servers);
    // Must come before setStoragePrefixes(), which reads the changed prefix: "a" becomes
    // "a.local", so that a local environment keeps its entries apart.
    if (localConfig->localEnv()) storagePrefix_ += ".local";
    program_.injector().mapInstance(localConfig);
}

void StartupGame::startDisplay() {
    get<Config>().os = config_.os;
    machine_.display.listen(
        platform::DisplayLayerEvent::SURFACE_ERROR, life_, [this] { machine_.runtime.exit(); },
        100);
    // Guarded by life_, since the callback uses this object and may come after the call has
    // returned.
    get<DisplayControl>().startup(
        std::static_pointer_cast<platform::Container>(get<MainView>().shared_from_this()),
        life_.guard([this] { join_.completeItem(DISPLAY); }));
}

void StartupGame::buildApplication() {
    std::vector<Configuration> first = {
        configuration<ConfigureEngineMain>(),
        configuration<ConfigureStorage>(),
        configuration<ConfigureUpdater>(),
    };
    // The build's own configurations go behind these three in the list with which the program
    // starts.
    first.insert(first.end(), config_.configs.begin(), config_.configs.end());
    program_.start(config_.os, first);
    // Needs the LocalConfig that mapLocalConfig() mapped.
    get<UrlRequestBuilder>().configure(get<LocalConfig>().getSecureUrl());
    get<ErrorReports>();
}

void StartupGame::fillConfig() {
    auto& config = get<Config>();
    config.beta = get<RuleSwitches>().beta = config_.isBeta;
    config.env = get<LocalConfig>().env();
    // True only on a Mac, outside the "game" environment and not for a PC build. It reads env,
    // which therefore has to be set first.
    config.devMode =
        machine_.runtime.osName().starts_with("Mac OS") && config.env != "game" && !config.pc();
    config.mac = config_.isMac;
    config.windows = config_.isWindows;
    config.steam = config_.isSteam;
}

void StartupGame::addSocketServers() {
    const auto places = get<LocalConfig>().getSocketServerLocations();
    auto& sockets = get<SocketService>();
    sockets.addServer(ServerName::MULTIPLAYER_SERVER, places.game_host, places.game_ports);
    sockets.addServer(ServerName::META_GAME_SERVER, places.meta_host, places.meta_ports);
    sockets.addServer(ServerName::CHAT_SERVER, places.chat_host, places.chat_ports);
    sockets.setKeepAliveStrategy(ServerName::META_GAME_SERVER, 600, 20);
    sockets.setKeepAliveStrategy(ServerName::CHAT_SERVER, 60, 12);
    // Comes last, when all three servers and the keep-alive settings are known.
    get<SocketConnectionsManager>().updateConnection();
}

void StartupGame::setStoragePrefixes() {
    get<PictureDecoder>().usesThreads = config_.usesThreads;
    get<ILocalStorage>().setPrefix(storagePrefix_, config_.authPrefix);
    // The underscore keeps the entries of the two stores apart, even if both write to the same
    // place: "a.local" becomes "_a.local".
    get<ISafeLocalStorage>().setPrefix("_" + storagePrefix_, config_.authPrefix);
}

void StartupGame::awaitTexts() {
    // Asked first, because the event may have gone by before anyone listened. As long as neither
    // happens, TEXT stays open and start() doesn't run.
    if (get<LocalizationRepository>().textReady()) {
        join_.completeItem(TEXT);
        return;
    }
    get<FastEventBus>().listen(LocalizationEvent::TEXT_READY, life_,
                               [this] { join_.completeItem(TEXT); });
}

// Runs as the join's callback, so the display and the texts can be used here. The fonts, the
// letterbox and the data are set going before the state controller starts.
void StartupGame::start() {
    get<LocalFontLoader>().createFonts([this] { get<FontStrategy>().setReady(); });
    machine_.display.stage()->addChild(get<Letterbox>().shared_from_this());
    program_.injector().instantiate<LocalXMLDataLoader>()->load();
    get<StateController>().startup();
    get<TextureAtlasLoader>().preloadPermanent("ui-everywhere");
    for (const char* touch : {SoundKey::UI_NAVIGATE, SoundKey::BACK, SoundKey::UI_BUTTON,
                              SoundKey::DEAD_BUTTON, SoundKey::UI_BATTLE, SoundKey::CLICK_SPLASH})
        get<SoundLoader>().preloadPermanent(touch);
}

void StartupGame::resize() {
    constexpr double TALLEST = 852;   // design points: 4:3
    constexpr double SEAM = 1.00157;  // hides the gaps between the board's tiles
    // A share of the window's width: at 1280, a gap below 2.56 is closed by widening the screen.
    constexpr double NEARLY_NOTHING = 0.002;
    const double width = machine_.stage.width();
    const double height = machine_.stage.height();
    // The smaller ratio, so that the whole native area fits: 2 across and 1.5 down give 1.5.
    const double scale =
        std::min(width / InitialStartup::NATIVE_WIDTH, height / InitialStartup::NATIVE_HEIGHT);
    get<Debug>().Log("Os " + machine_.runtime.osName());
    platform::Rectangle screen;
    screen.width = InitialStartup::NATIVE_WIDTH * scale;
    // At 16:9 all but two pixels.
    if (width - screen.width < NEARLY_NOTHING * width) screen.width = width;
    // Where the width decides the scale, spare height is used too, up to the limit: at a scale of
    // 2, at most 1704. The rest is split evenly, so a screen 800 high in a window of 1000 begins
    // at 100.
    screen.height = std::min(height, TALLEST * scale);
    screen.x = (width - screen.width) / 2;
    screen.y = (height - screen.height) / 2;
    get<UIScaling>().nativeResolution = {InitialStartup::NATIVE_WIDTH,
                                         InitialStartup::NATIVE_HEIGHT};
    // Only the first scale carries the seam: 2 becomes 2.00314. UIScaling gets its values before
    // DisplayControl resizes, so that nothing is laid out by the old ones.
    get<UIScaling>().setScale(scale * SEAM, scale, screen);
    get<DisplayControl>().resize();
}

}  // namespace quill
