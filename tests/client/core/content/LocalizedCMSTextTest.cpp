/*
 * Checks how a text is chosen among content rows and packaged texts, and how names of other texts
 * and parameters are filled into it. One set of rows covers the order of preference, nesting, and
 * references that lead nowhere or back to themselves.
 */
#include <gtest/gtest.h>

#include "client/core/content/LocalizedCMSText.h"
#include "tests/support/Content.h"

namespace quill {
namespace {

TEST(LocalizedCMSText, FindsTheBestTextAndWhatItNames) {
    test::Client client;
    client.setTexts({{"packed", "packed |[name]| #*"},
                     {"circle", "|[circle]||[circle]|"},
                     {"other", "packed"}});
    loadContent(client, R"({"Localization": [
        {"key":"name","locale":"en-US","text":"Honk"}, {"key":"all","text":"for all #*"},
        {"key":"all","locale":"en-US","text":"English"}, {"key":"greet","text":"Hail |[name]|, #* #*"},
        {"key":"deep","text":"|[greet]|"}, {"key":"lost","text":"a |[gone]|"},
        {"key":"ring","text":"|[ring]|"}, {"key":"other","locale":"fr","text":"fr"},
        {"key":"other","locale":"en-US","text":""},
        {"key":"new","locale":"en-US","text":""}, {"key":"new","text":"Hare"},
        {"key":"names new","text":"|[new]|"}]})");
    // For "all" the row without a locale wins over the English one. An empty English text is
    // passed over: "new" falls back on the row without a locale, "other" on the packaged text. In
    // "greet" the single parameter fills the first #* and the second stays. References that are
    // unknown or name their own text are left as written.
    const struct {
        const char* key;
        const char* text;
    } rows[] = {
        {"name", "Honk"},      {"all", "for all 1"},        {"greet", "Hail Honk, 1 #*"},
        {"other", "packed"},   {"deep", "Hail Honk, 1 #*"}, {"lost", "a |[gone]|"},
        {"ring", "|[ring]|"},  {"packed", "packed Honk 1"}, {"none", ""},
        {"names new", "Hare"},
    };
    auto& texts = client.get<LocalizedCMSText>();
    for (const auto& row : rows) EXPECT_EQ(texts.getAndParse(row.key, "1", {"1"}), row.text);
    // This text names itself twice, so unlimited expansion would double at every step. The call
    // just has to return.
    texts.getAndParse("circle", "1");  // ends
}

}  // namespace
}  // namespace quill
