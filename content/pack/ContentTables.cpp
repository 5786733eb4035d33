#include "content/pack/ContentTables.h"

#include <algorithm>

#include "content/pack/Kinds.h"
#include "content/pack/Source.h"

namespace pack {

namespace fs = std::filesystem;
namespace json = boost::json;

namespace {

std::string toText(const json::value& value) {
    if (const auto* text = value.if_string()) return std::string(*text);
    return value.is_number() ? json::serialize(value) : "";
}

json::value parse(const fs::path& file, const std::string& text) {
    json::stream_parser parser;
    boost::system::error_code error;
    const std::size_t read = parser.write_some(text.data(), text.size(), error);
    if (!error && text.find_first_not_of(" \r\n", read) != text.npos)
        error = json::error::extra_data;
    if (!error) parser.finish(error);
    if (error) {
        const auto line = 1 + std::count(text.begin(), text.begin() + read, '\n');
        throw SourceError(file, static_cast<int>(line), "this is no JSON: " + error.message());
    }
    return parser.release();
}

/// The lines on which the objects of a list begin.
std::vector<int> linesOfRows(const std::string& text) {
    std::vector<int> lines;
    int line = 1;
    int depth = 0;
    bool inText = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '\n') ++line;
        if (inText && c == '\\') ++i;
        if (c == '"') inText = !inText;
        if (inText) continue;
        if (c == '{' && depth == 1) lines.push_back(line);
        if (c == '{' || c == '[') ++depth;
        if (c == '}' || c == ']') --depth;
    }
    return lines;
}

std::string placeOf(const fs::path& file, int line) {
    return file.string() + ':' + std::to_string(line);
}

std::vector<ContentRow> readTable(const fs::path& file) {
    const std::string text = readSource(file);
    const json::value content = parse(file, text);
    const std::vector<int> lines = linesOfRows(text);
    const json::array* rows = content.if_array();
    const bool isTable =
        rows && std::all_of(rows->begin(), rows->end(),
                            [](const json::value& row) { return row.is_object(); });
    if (!isTable)
        throw SourceError(file, 1, "a table is a list of rows, as in [{\"name\": \"a\"}]");
    std::vector<ContentRow> table;
    for (const json::value& row : *rows)
        table.push_back({row.get_object(), placeOf(file, lines[table.size()])});
    return table;
}

void readTexts(const fs::path& file, std::vector<ContentRow>& table) {
    const XmlSource source(file);
    for (const auto node : source.root("resources").children("string"))
        table.push_back({{{"key", source.text(node, "name")},
                          {"locale", file.stem().string()},
                          {"text", node.text().get()}},
                         placeOf(file, source.lineOf(node))});
}

}  // namespace

std::string ContentRow::text(std::string_view column) const {
    const json::value* value = data.if_contains(column);
    return value ? toText(*value) : "";
}

std::vector<std::string> ContentRow::list(std::string_view column) const {
    std::vector<std::string> texts;
    const json::value* value = data.if_contains(column);
    if (value && value->is_array())
        for (const json::value& item : value->get_array()) texts.push_back(toText(item));
    return texts;
}

std::string figureOf(const ContentTables& tables, const std::string& piece) {
    for (const char* table : {"Unit", "Building"}) {
        const auto rows = tables.find(table);
        if (rows == tables.end()) continue;
        for (const ContentRow& row : rows->second)
            if (row.text("name") == piece && !row.text("graphicOverride").empty())
                return row.text("graphicOverride");
    }
    return piece;
}

std::vector<std::string> splitText(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (std::size_t begin = 0; begin <= text.size() && !text.empty();) {
        const std::size_t end = std::min(text.find(separator, begin), text.size());
        parts.emplace_back(text.substr(begin, end - begin));
        begin = end + 1;
    }
    return parts;
}

bool hasWord(std::string_view words, std::string_view word) {
    const auto list = splitText(words, ' ');
    return std::any_of(list.begin(), list.end(), [&](const std::string& known) {
        const bool isBeginning = known.find_last_of("|:,_") == known.size() - 1;
        return word == known || (isBeginning && word.starts_with(known));
    });
}

ContentTables readContentTables(const fs::path& folder) {
    ContentTables tables;
    for (const fs::path& file : filesIn(folder, ".json"))
        tables[file.stem().string()] = readTable(file);
    for (const fs::path& file : filesIn(folder / "texts", ".xml"))
        readTexts(file, tables["Localization"]);
    return tables;
}

}  // namespace pack
