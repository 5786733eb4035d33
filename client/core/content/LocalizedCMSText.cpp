/*
 * Serves the texts of a content version, in which one text can include another by naming its key.
 * When a version is loaded, its rows are gathered first, then their references are replaced from
 * the raw texts of the same rows, and the results are kept by version. A request looks there first
 * and then at the packaged texts, whose references go through the same lookup again, with limits
 * on depth and number.
 */
#include "client/core/content/LocalizedCMSText.h"

#include "base/Debug.h"
#include "base/ServerLoaded.h"
#include "client/framework/localization/LocaleModel.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(LocalizedCMSText)

namespace {

constexpr int MOST_REFERENCES = 20;  // in one text
// Texts that name each other in a circle would never end.
constexpr int DEEPEST = 20;
// Bounds the total where the depth alone would not: a text with 20 references to texts with 20
// each already comes to 1 + 20 + 400 = 421.
constexpr int MOST_TEXTS = 400;

/// The first text there is for the key: of the languages in their order, where "" is for all.
std::string firstOf(const TextMap<std::string>& texts, std::string_view key,
                    std::initializer_list<std::string_view> languages) {
    for (const std::string_view language : languages) {
        const auto found = texts.find(std::string(key) + "|" + std::string(language));
        if (found != texts.end() && !found->second.empty()) return found->second;
    }
    return {};
}

struct Row {
    std::string key;
    std::string locale;
    std::string text;
};

}  // namespace

void LocalizedCMSText::postConstruct() {
    listen(CMSVersionEvent::LOADED, &LocalizedCMSText::verifyFromEvt);
}

bool LocalizedCMSText::isVersionLoaded(std::string_view version) const {
    return versions_.find(version) != versions_.end();
}

void LocalizedCMSText::loadData(const json::value* data, const std::string& version) {
    // The rows are gone through twice, since a text may refer to a row that comes after its own.
    std::vector<Row> rows;
    Texts written;
    forEachRow(data, [&](const json::object& row) {
        const auto column = [&](const char* name) {
            return toPlainText(platform::member(row, name));
        };
        rows.push_back({column("key"), column("locale"), column("text")});
        written[rows.back().key + "|" + rows.back().locale] = rows.back().text;
    });
    // Makes the entry even when no row has a text, so isVersionLoaded() holds from here on.
    Texts& texts = versions_[version];
    for (const Row& row : rows) {
        if (row.text.empty()) continue;
        const std::string& language = row.locale.empty() ? locale_->language() : row.locale;
        const Complaints complaints = {
            "LOCALIZATION ERROR 6: ", "LOCALIZATION ERROR 4: ", row.text};
        texts[row.key + "|" + row.locale] =
            resolved(row.text, complaints, [&](const std::string& key) {
                return firstOf(written, key, {language, "", "en-US"});
            });
    }
}

std::string LocalizedCMSText::resolved(std::string text, const Complaints& complaints,
                                       const LookUp& lookUp) const {
    int references = 0;
    const auto complain = [&](std::string_view error) {
        debug_->trace(std::string(error) + std::string(complaints.subject));
    };
    // The search starts from the front each time, so references inside an inserted text are
    // followed as well. In "Deal |[dmg]| now", begin is 5 and end is 10; with "3" for dmg, seven
    // characters are replaced, which gives "Deal 3 now".
    for (std::size_t begin; (begin = text.find("|[")) != text.npos;) {
        if (++references > MOST_REFERENCES) {
            complain(complaints.tooMany);
            break;
        }
        const std::size_t end = text.find("]|", begin + 2);
        const std::string other =
            end == text.npos ? "" : lookUp(text.substr(begin + 2, end - begin - 2));
        if (other.empty()) {
            // An empty text counts as missing too. This reference and those after it stay in the
            // text as written.
            complain(complaints.missing);
            break;
        }
        text.replace(begin, end + 2 - begin, other);
    }
    return text;
}

std::string LocalizedCMSText::find(std::string_view key, std::string_view version,
                                   const std::vector<std::string>& values, int depth,
                                   int& visited) {
    // The empty result looks like a missing reference to the resolved() call that led here, which
    // then logs it and stops.
    if (depth > DEEPEST || ++visited > MOST_TEXTS) return {};
    verify(version);
    // The iterator is used unchecked: verify() must have left an entry for the version, if only an
    // empty one.
    const Texts& texts = versions_.find(version)->second;
    std::string text = firstOf(texts, key, {"", locale_->language()});
    if (text.empty()) {
        const Complaints complaints = {"LOCALIZATION ERROR 1: ", "LOCALIZATION ERROR 3: ", key};
        text = resolved(
            localization_->getText(key, values), complaints,
            [&](const std::string& other) { return find(other, version, {}, depth + 1, visited); });
    }
    // The version's own English text comes last, so a packaged text wins over it.
    if (text.empty()) text = firstOf(texts, key, {"en-US"});
    return fillPlaceholders(std::move(text), values);
}

}  // namespace quill
