/*
 * Gives a test the parts of a client that normally come from the device, all in memory, and an
 * injector that builds the rest on demand. The constructor maps these parts first, and only then
 * may anything be fetched. From there a test starts the classes it needs, exchanges events with
 * them through send and listen, and moves time and network together with advance.
 */
#pragma once

#include <map>
#include <string>
#include <type_traits>

#include "base/FastEventBus.h"
#include "base/Injector.h"
#include "client/controller/View.h"
#include "client/core/outside/ClientOutside.h"
#include "client/framework/assets/AssetFiles.h"
#include "client/framework/config/Config.h"
#include "client/framework/config/LocalConfig.h"
#include "client/framework/config/StorageFolders.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/storage/GeneralLocalStorage.h"
#include "client/framework/storage/LocalFileStorage.h"
#include "client/framework/storage/SafeLocalStorage.h"
#include "platform/app/NativeStage.h"
#include "platform/app/Runtime.h"
#include "platform/data/Random.h"
#include "platform/display/Display.h"
#include "platform/files/MemoryFiles.h"
#include "platform/sound/SoundDevice.h"
#include "platform/tween/Clock.h"
#include "platform/tween/Tweener.h"
#include "tests/support/network/MemoryNetwork.h"

namespace test {

/// A client without a screen, of which a test starts only the classes that it is about. Time stands
/// still until the test moves it on.
class Client {
public:
    Client() {
        injector.mapInstance(clock);
        injector.mapInstance(tweener);
        injector.mapInstance(random);
        injector.mapInstance(display);
        injector.mapInstance(*sound);
        // Named by its interface, because the client asks for that and not for the class used in
        // tests. The same goes for the two lines below.
        injector.mapInstance<platform::NativeStage>(stage);
        injector.mapInstance<platform::Runtime>(runtime);
        injector.mapInstance<platform::Network>(network);
        injector.mapInstance(folders);
        injector.mapInstance(localConfig);
        injector.mapInstance(packagedFiles);
        // Writes a file without texts, so that one exists before any class tries to load it.
        writeTexts({});
        quill::mapClientOutside(injector);
        injector.mapInterface<quill::ILocalStorage, quill::GeneralLocalStorage>();
        injector.mapInterface<quill::ISafeLocalStorage, quill::SafeLocalStorage>();
        injector.mapInterface<quill::IFileStorage, quill::LocalFileStorage>();
        // The first fetch; all that it may need has been mapped above.
        get<quill::Config>().os = quill::OS_ANDROID;
    }

    template <class Class>
    Class& get() {
        return injector.get<Class>();
    }
    /// Says what get() does when the object itself isn't needed.
    template <class Class>
    Class& start() {
        return injector.get<Class>();
    }

    // The type is deduced from the event alone, so the data can be given in braces or left out, in
    // which case it is a default value.
    template <class Data>
    void send(const quill::Event<Data>& event, std::type_identity_t<Data> data = {}) {
        get<quill::FastEventBus>().send(event, data);
    }
    template <class Data, class Function>
    void listen(const quill::Event<Data>& event, Function function) {
        // Tied to the lifetime of this client, so a listener needs no removal by the test.
        get<quill::FastEventBus>().listen(event, life, std::move(function));
    }

    /// What the start-up does after it has built everything.
    void openStorage() {
        // Not part of the constructor: a test whose classes use the storage has to call this
        // before it starts them.
        get<quill::ILocalStorage>().setPrefix("com.quillmarch.game", "");
        get<quill::ISafeLocalStorage>().setPrefix("_com.quillmarch.game", "");
    }

    /// Replaces all texts of the player's language.
    void setTexts(const std::map<std::string, std::string>& texts) {
        writeTexts(texts);
        // Writing the file changes nothing by itself. The texts must be requested again, and the
        // brief advance lets the loading finish.
        get<quill::LocalizationRepository>().requestLoad();
        advance(0.001);
    }

    void advance(double seconds) {
        // The first poll delivers what was already waiting, before time moves; the second delivers
        // what the timers have sent meanwhile. A longer exchange needs several calls.
        network.poll();
        tweener.advance(seconds);
        network.poll();
    }

    // Order matters here: tweener, display, packaged files and folders refer to members above
    // them. The injector comes last, so it is destroyed first, while all that is mapped in it
    // still exists.
    platform::Clock clock{1'700'000'000'000};
    platform::Tweener tweener{clock};
    platform::Random random{1};
    platform::MemoryStage stage;
    platform::MemoryRuntime runtime;
    platform::MemoryNetwork network;
    platform::MemoryFiles files;
    platform::MemoryFiles cache;
    platform::MemoryFiles packaged;
    quill::PackagedFiles packagedFiles{packaged};
    quill::StorageFolders folders{files, cache};
    quill::LocalConfig localConfig{
        "<serverConfig><appVersion>1726</appVersion></serverConfig>", {}, {}};
    platform::Display display{stage, {.gpu = false}};
    std::unique_ptr<platform::SoundDevice> sound = platform::makeSilentSoundDevice();
    platform::Lifetime life;
    quill::Injector injector;

private:
    void writeTexts(const std::map<std::string, std::string>& texts) {
        std::string file = "<resources>";
        for (const auto& [key, text] : texts) {
            // CDATA lets a text hold characters such as < and & as they are. The key goes in
            // unescaped, so it must be fit for an attribute.
            file += "<string name=\"" + key + "\"><![CDATA[" + text + "]]></string>";
        }
        (void)packaged.write("localization/en-US/ui.xml", file + "</resources>");
    }
};

/// A screen or a window that loads when the test says so.
class PlainView : public quill::View {
public:
    bool isLoaded() const override { return loaded_; }
    void disposeUnusedAssets() override {}
    void load() {
        // Set before the event is sent, so that a listener that asks isLoaded gets true.
        loaded_ = true;
        tell(LOADED);
    }

private:
    bool loaded_ = false;
};

}  // namespace test
