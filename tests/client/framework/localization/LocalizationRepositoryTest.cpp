#include <gtest/gtest.h>

#include "client/framework/localization/LanguageRepository.h"
#include "client/framework/localization/LocaleModel.h"
#include "client/framework/localization/LocalizationEvent.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "platform/data/Json.h"
#include "platform/data/Xml.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

// A client with texts in two languages, of which it offers those that the test names.
struct Texts : test::Client {
    Texts() {
        write("en-US/a.xml", R"(<string name="damage">Deal #* damage to #*</string>
                                <string name="lines">one\ntwo</string>
                                <string name="only">"English"</string>)");
        write("de-DE/a.xml",
              R"(<string name="damage">"#* Schaden"</string> <other name="x">y</other>
                                <string name="only"></string>)");
        write("de-DE/b.xml", R"(<string name="lines">"\"eins\"\nzwei"</string>)");
        listen(LocalizationEvent::TEXT_READY, [this] { log += "ready "; });
        listen(LocalizationEvent::LOCALE_CHANGED, [this] { log += "changed "; });
        start<LocalizationRepository>();
    }
    void write(const std::string& file, const std::string& texts) {
        (void)packaged.write("localization/" + file, "<resources>" + texts + "</resources>");
    }
    void offer(const std::string& languages) {
        get<LanguageRepository>().load(*platform::parseXml("<List>" + languages + "</List>"));
    }
    std::string after(double seconds) {
        advance(seconds);
        return std::exchange(log, {});
    }
    std::string text(const char* key, const std::vector<std::string>& values) {
        return get<LocalizationRepository>().getText(key, values);
    }
    json::value stored() { return get<ILocalStorage>().getData("localeSetting", "locale"); }

    std::string log;
};

const std::string ENGLISH = R"(<Language name="en-US" label="English"/>)";
const std::string GERMAN = R"(<Language name="de-DE" label="Deutsch"/>)";

TEST(LocalizationRepository, FindsTextsInThePlayersLanguageThenInEnglish) {
    Texts client;
    EXPECT_FALSE(client.get<LocalizationRepository>().textReady());
    EXPECT_EQ(client.after(0.001), "ready ");
    client.openStorage();
    client.offer(ENGLISH + GERMAN);
    const struct {
        const char* key;
        std::vector<std::string> values;
        const char* english;
        const char* german;
    } rows[] = {
        {"damage", {}, "Deal #* damage to #*", "#* Schaden"},
        {"damage", {"5"}, "Deal 5 damage to #*", "5 Schaden"},
        {"damage", {"#*", "7", "8"}, "Deal #* damage to 7", "#* Schaden"},
        {"lines", {}, "one\ntwo", "\"eins\"\nzwei"},
        {"only", {}, "\"English\"", "\"English\""},
        {"none", {"5"}, "", ""},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(client.text(row.key, row.values), row.english);
    }
    client.get<LocaleModel>().setLanguage("de-DE");
    EXPECT_EQ(client.after(0.001), "changed ready ");
    for (const auto& row : rows) {
        EXPECT_EQ(client.text(row.key, row.values), row.german);
    }
    client.get<LocaleModel>().setLanguage("de-DE");
    EXPECT_EQ(client.after(0.001), "");
}

TEST(LocalizationRepository, ReadsDamagedFilesAgain) {
    Texts client;
    client.write("en-US/a.xml", "<string");
    EXPECT_EQ(client.after(2.4), "");
    client.write("en-US/a.xml", "");
    EXPECT_EQ(client.after(0.2), "ready ");

    Texts other;
    other.write("en-US/a.xml", "<string");
    other.advance(9.9);
    EXPECT_THROW(other.advance(0.2), std::runtime_error);
    EXPECT_THROW(other.get<LocaleModel>().setLanguage("fr"), std::runtime_error);
}

TEST(LocaleModel, TakesTheStoredLanguageThenThatOfTheDevice) {
    const struct {
        const char* name;
        json::value stored;
        const char* device;
        const char* language;
        json::value storedAfterwards;
    } rows[] = {
        {"nothing known", {}, "en", "en-US", {}},
        {"the device's own", {}, "de", "en-US", {}},
        {"the player's choice", "de-DE", "en", "de-DE", "de-DE"},
        {"no longer on offer", "fr-FR", "de", "en-US", "en-US"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Texts client;
        client.openStorage();
        client.runtime.localeName = row.device;
        if (!row.stored.is_null()) {
            client.get<ILocalStorage>().setData("localeSetting", "locale", row.stored);
        }
        client.advance(1);
        EXPECT_EQ(client.get<LocaleModel>().language(), "en-US");
        client.offer(ENGLISH + GERMAN);
        client.advance(0);
        EXPECT_EQ(client.get<LocaleModel>().language(), row.language);
        EXPECT_EQ(client.stored(), row.storedAfterwards);
    }
}

}  // namespace
}  // namespace quill
