/*
 * Takes the content switcher through several client runs in a row, to see which versions it
 * requests, keeps, replaces and deletes. A Session is one run, and the files that end() returns
 * are given to the next one, so that just what was saved on the device carries over. The test
 * decides what the socket server calls the latest version and what the API answers. Requests,
 * events and callbacks come back from after() as one string.
 */
#include <gtest/gtest.h>

#include "client/core/content/CMSSwitcher.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/localization/LocaleModel.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/state/content/CMSModel.h"
#include "tests/support/ApiServer.h"
#include "tests/support/Client.h"
#include "tests/support/SocketServer.h"

namespace quill {
namespace {

constexpr double DAY = 24 * 60 * 60;

// One run of a client, on the files of an earlier one, with both servers.
struct Session : test::Client {
    explicit Session(const platform::MemoryFiles& before = {}) {
        // The earlier files have to be in place before the storage is opened on them. They are
        // copied, so later writes of this session do not reach the session they came from.
        files = before;
        openStorage();
        get<UrlRequestBuilder>().configure(test::ApiServer::ADDRESS);
        get<Auth>().saveId("7");
        get<SocketService>().addServer("meta", "127.0.0.1", {8080});
        get<SocketService>().setKeepAliveStrategy("meta", 600, 20);
        get<SocketService>().startConnection("meta");
        api.answer("getCMSVersion", version("en-US"));
        listen(CMSVersionEvent::LOADED,
               [this](const CMSVersion& loaded) { log += "LOADED" + loaded.version + " "; });
        listen(CMSVersionEvent::DELETED,
               [this](const CMSVersion& deleted) { log += "DELETED" + deleted.version + " "; });
        get<CMSSwitcher>();
        advance(0);
        // Forgets what was heard while connecting, so that the expected strings hold just what the
        // test itself caused.
        meta.heard();
    }

    // A usable reply: it has one building and names its locale. The number inside stays 7
    // whichever version is requested.
    static json::object version(const char* locale) {
        return {{"version", "7"},
                {"Building", {{{"name", "castle"}}}},
                {"Localization", json::array()},
                {"locale", locale}};
    }
    // The name tells apart callbacks that wait for the same thing: note("a") called with version 7
    // logs "a7 ".
    auto note(const std::string& name) {
        return [this, name](const std::string& version) { log += name + version + " "; };
    }
    auto noteSuccess() {
        return [this](bool success) { log += success ? "yes " : "no "; };
    }
    void tellLatest(const char* latest) {
        meta.say({{"route", "latestCms"}, {"version", latest}});
        advance(0.01);
    }
    /// What the servers heard, then what the client's side saw.
    std::string after(double seconds) {
        // Goes in steps of at most one second, so that timers and replies can follow on each
        // other. For 4.5 that is four steps of 1 and one of 0.5.
        for (; seconds > 1; --seconds) advance(1);
        advance(seconds);
        // The parts are joined by source and not by time: socket requests first, then API
        // requests, then the log. A getLatestCms sent after a getCMSVersion still stands before
        // it.
        return meta.heard() + api.heard() + std::exchange(log, {});
    }

    /// What is left on the device when the client has ended.
    const platform::MemoryFiles& end() {
        // One more second passes before the files are handed over. The result refers to this
        // session's own files, so the session must live until they have been copied.
        advance(1);
        return files;
    }

    test::SocketServer meta{network, 8080};
    test::ApiServer api{network};
    CMSSwitcher& switcher = get<CMSSwitcher>();
    std::string log;
};

TEST(CMSSwitcher, LoadsTheLatestVersionAndRemembersIt) {
    Session first;
    // Two callers wait for one answer: a single getLatestCms goes out for both. The empty version
    // that comes first is ignored, and they go on waiting.
    first.switcher.loadLatest(first.note("a"));
    first.switcher.loadLatest(first.note("b"));
    EXPECT_EQ(first.after(0), "getLatestCms ");
    EXPECT_EQ(first.api.lastVars, json::object());
    first.tellLatest("");
    EXPECT_EQ(first.after(0), "");
    first.tellLatest("7");
    // Each caller sends its own getCMSVersion, yet LOADED is sent once, ahead of both callbacks.
    EXPECT_EQ(first.after(0), "getCMSVersion getCMSVersion LOADED7 a7 b7 ");
    EXPECT_EQ(first.api.lastVars, (json::object{{"version", "7"}, {"locale", "en-US"}}));
    EXPECT_FALSE(first.get<CMSModel>().get("7")->contains("version"));
    // The known version is good for about 900 seconds. After 899 the callback comes at once, which
    // is why the log is read without letting time pass; 1.5 seconds later the server is asked
    // again.
    first.advance(899);
    first.switcher.loadLatest(first.note("c"));
    EXPECT_EQ(first.log, "c7 ");
    first.advance(1.5);
    first.after(0);
    first.switcher.loadLatest(first.note("d"));
    EXPECT_EQ(first.after(0), "getLatestCms ");

    Session second(first.end());
    second.switcher.loadLatestCmsAvailable(second.note("a"));
    // The server never answers here. After four requests the switcher falls back on the remembered
    // 7, and since no getCMSVersion is heard, the content comes from the device.
    EXPECT_EQ(second.after(60), "getLatestCms getLatestCms getLatestCms getLatestCms LOADED7 a7 ");
}

TEST(CMSSwitcher, LetsGoOfAVersionThatTheServerHasDropped) {
    Session first;
    // Just the number 6 gets remembered. Its content was not stored, so the next session has to
    // request it when it falls back on that number.
    first.tellLatest("6");
    Session second(first.end());
    // The fallback version yields nothing, so neither LOADED nor the callback is logged.
    second.api.answer("getCMSVersion", nullptr);
    second.switcher.loadLatestCmsAvailable(second.note("a"), 1);
    EXPECT_EQ(second.after(4.5),
              "getLatestCms getLatestCms getLatestCms getLatestCms getLatestCms getCMSVersion ");
    second.api.answer("getCMSVersion", Session::version("en-US"));
    // The callback given before the failed fallback is still waiting, and is called for the first
    // time with 7.
    second.tellLatest("7");
    EXPECT_EQ(second.after(5), "getCMSVersion LOADED7 a7 ");
}

TEST(CMSSwitcher, FailsWithoutAUsableVersion) {
    const struct {
        const char* name;
        json::value reply;
    } rows[] = {
        {"no buildings", {{"Building", json::array()}}},
        {"no version at all", 5},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Session client;
        client.api.answer("getCMSVersion", row.reply);
        client.switcher.loadSpecificVersion("7", client.noteSuccess());
        client.switcher.loadSpecificVersion("", client.noteSuccess());
        // Two calls cause one request, as the empty version has nothing to ask for. LOADED is
        // absent, and the unusable reply must not be stored either, or later runs would find it.
        EXPECT_EQ(client.after(0), "getCMSVersion yes no ");
        EXPECT_FALSE(client.get<ILocalStorage>().has("cms_version7", "cmsData"));
    }
    Session client;
    client.api.fail("getCMSVersion", "");
    client.switcher.loadSpecificVersion("7", client.noteSuccess());
    client.switcher.loadLatestOrFail(client.note("never"), true);
    client.meta.answersPings = false;
    // A failing request is made four times before the callback hears "no". The callback named
    // "never" must not appear, because no latest version is announced.
    const std::string tries = "getCMSVersion getCMSVersion getCMSVersion getCMSVersion ";
    EXPECT_EQ(client.after(0), "getLatestCms " + tries + "no ");
}

TEST(CMSSwitcher, FetchesADamagedVersionAnew) {
    Session first;
    first.switcher.loadSpecificVersion("7", first.noteSuccess());
    first.advance(0);
    // One sample is an object without usable buildings, the other is not an object at all. Both
    // are put where the good copy was.
    for (const json::value& damaged : {json::value({{"Building", nullptr}}), json::value("x")}) {
        first.get<ILocalStorage>().setData("cms_version7", "cmsData", damaged);
        Session second(first.end());
        second.switcher.loadSpecificVersion("7", second.noteSuccess());
        EXPECT_EQ(second.after(0), "getCMSVersion LOADED7 yes ");
        // The third session sends no request, which shows that the second has replaced the damaged
        // copy on the device and not just in memory.
        Session third(second.end());
        third.switcher.loadSpecificVersion("7", third.noteSuccess());
        EXPECT_EQ(third.after(0), "LOADED7 yes ");
    }
}

TEST(CMSSwitcher, FetchesTheTextsOfAnotherLanguage) {
    for (const char* locale : {"en-US", "__all"}) {
        SCOPED_TRACE(locale);
        Session first;
        first.api.answer("getCMSVersion", Session::version(locale));
        first.switcher.loadSpecificVersion("7", first.noteSuccess());
        first.advance(0);
        // The first round has to fetch the German texts and the second finds them stored. With
        // "__all" neither round asks, since that content counts as having every language.
        for (const char* expected : {"getCMSLanguage LOADED7 yes ", "LOADED7 yes "}) {
            Session second(first.end());
            (void)second.packaged.write("localization/de/a.xml", "<resources/>");
            second.get<LocaleModel>().setLanguage("de");
            second.api.answer("getCMSLanguage",
                              {{"Localization", {{{"key", "a"}}}}, {"locale", "de"}});
            second.switcher.loadSpecificVersion("7", second.noteSuccess());
            EXPECT_EQ(second.after(0), std::string(locale) == "__all" ? "LOADED7 yes " : expected);
            // Hands the files back, so that the next round starts with what this one has saved.
            first.files = second.end();
        }
    }
}

TEST(CMSSwitcher, RemovesVersionsThatWerentUsedForAWeek) {
    Session client;
    client.tellLatest("3");
    // Versions 1, 2 and 3 are loaded on days 0, 1 and 2, and a day passes after each, which makes
    // it day 3 at the end.
    for (const char* version : {"1", "2", "3"}) {
        client.switcher.loadSpecificVersion(version, client.noteSuccess());
        client.after(DAY);
    }
    Session later(client.end());
    // Five days more make it day 8. Version 1 was then last used 8 days ago, version 2 just over
    // 7, through the second that end() adds, and version 3 only 6, so the first two go. The wall
    // time is in milliseconds and is not part of the files, so it has to be set by hand.
    later.clock.setWallTime(client.clock.wallTime() + std::int64_t(5 * DAY * 1000));
    later.switcher.loadSpecificVersion("4", later.noteSuccess());
    EXPECT_EQ(later.after(0), "getCMSVersion DELETED1 DELETED2 LOADED4 yes ");
    Session last(later.end());
    last.clock.setWallTime(later.clock.wallTime());
    last.switcher.loadSpecificVersion("3", last.noteSuccess());
    last.switcher.loadSpecificVersion("2", last.noteSuccess());
    // The one request is for version 2, which was deleted; version 3 is still on the device.
    EXPECT_EQ(last.after(0), "getCMSVersion LOADED3 yes LOADED2 yes ");
}

}  // namespace
}  // namespace quill
