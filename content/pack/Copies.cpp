#include <fmt/format.h>

#include <map>
#include <sstream>

#include "content/pack/Kinds.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

struct TableForm {
    const char* root;
    const char* row;
};

// The tables that the client looks for. Configuration values stand as elements of their own.
const std::map<std::string, TableForm> TABLES = {
    {"cardImages", {"List", "Card"}},          {"animations", {"List", "Animation"}},
    {"languages", {"List", "Language"}},       {"scenarios", {"List", "Match"}},
    {"mapSprites", {"List", "Object"}},        {"effectSprites", {"List", "Effect"}},
    {"effectIcons", {"List", "Effect"}},       {"spellAnimations", {"List", "Spell"}},
    {"objectSprites", {"List", "Object"}},     {"objectAnimation", {"List", "Object"}},
    {"objectSounds", {"List", "Object"}},      {"projectileAnimation", {"Delay", "Unit"}},
    {"objectPositioning", {"List", "Object"}}, {"configuration", {"serverConfig", ""}},
};

/// The client would wait for ever for a picture that isn't there.
void checkPictures(const XmlSource& source, pugi::xml_node row, const Plan& plan) {
    const auto check = [&](const std::string& picture, bool isThere) {
        if (!isThere) source.fail(row, "there is no picture \"" + picture + '"');
    };
    constexpr const char* SHEETS[][2] = {
        {"sheet", "asset"}, {"foilSheet", "foilAsset"}, {"boltSheet", "boltKey"}};
    for (const auto& [sheet, asset] : SHEETS) {
        if (!*row.attribute(sheet).value()) continue;
        const std::string picture =
            std::string(row.attribute(sheet).value()) + '/' + row.attribute(asset).value();
        const auto found = plan.pictures.lower_bound(picture);
        check(picture, found != plan.pictures.end() && found->starts_with(picture));
    }
    for (const char* bone : {"boneAnimation", "foilBoneAnimation", "boltBone"})
        if (const std::string name = row.attribute(bone).value(); !name.empty())
            check(name, plan.pictures.count(name));
}

void checkSounds(const XmlSource& source, pugi::xml_node row, const Plan& plan) {
    for (const char* attribute :
         {"sound", "attackStart", "heal", "healImpact", "meleeImpact", "meleeImpactArmor",
          "meleeImpactCounter", "meleeImpactCounterArmor", "summon"})
        if (const std::string name = row.attribute(attribute).value();
            !name.empty() && !plan.sounds.contains(name))
            source.fail(row, "there is no sound \"" + name + '"');
}

void checkTable(const XmlSource& source, const std::string& name, const Plan& plan) {
    const auto form = TABLES.find(name);
    if (form == TABLES.end()) throw SourceError(source.file(), 0, "the client has no such table");
    const std::string row = form->second.row;
    for (const auto node : source.root(form->second.root).children()) {
        if (!row.empty() && row != node.name())
            source.fail(node, fmt::format("a row is <{}>, not <{}>", row, node.name()));
        checkPictures(source, node, plan);
        checkSounds(source, node, plan);
    }
}

/// Puts the rows that follow from other sources first: a later row of the same name replaces them.
std::string withRows(const XmlSource& source, const std::string& rowName,
                     const std::vector<Values>& rows) {
    auto root = source.root();
    for (const Values& row : rows) {
        auto node = root.prepend_child(rowName.c_str());
        for (const auto& [name, value] : row) node.append_attribute(name.c_str()) = value.c_str();
    }
    std::ostringstream text;
    root.print(text, "  ");
    return text.str();
}

void copy(const std::string& text, const std::string& path, Plan& plan) {
    plan.jobs.push_back({"copy " + path, Fingerprint().add(text).text(), [=] {
                             return std::vector<Product>{{path, text}};
                         }});
}

/// A key may stand once in a locale: the client reads its files in no set order.
using SeenKeys = std::map<std::string, std::string>;

void checkTexts(const XmlSource& source, SeenKeys& seen) {
    for (const auto node : source.root("resources").children("string")) {
        const std::string key = source.text(node, "name");
        const std::string place =
            fmt::format("{}:{}", source.file().filename().string(), source.lineOf(node));
        const auto [first, fresh] = seen.emplace(key, place);
        if (!fresh) source.fail(node, fmt::format("\"{}\" stands in {} too", key, first->second));
    }
}

}  // namespace

void checkStart(const fs::path& sources, Plan& plan) {
    for (const auto& [name, form] : TABLES) {
        const std::string path = "tables/" + name + ".xml";
        if (!fs::exists(sources / path)) plan.faults.push_back("there is no " + path);
    }
    if (filesIn(sources / "localization/en-US", ".xml").empty())
        plan.faults.emplace_back("there are no texts in localization/en-US");
}

void planTables(const fs::path& sources, Plan& plan) {
    for (const fs::path& file : filesIn(sources / "tables", ".xml")) {
        plan.attempt([&] {
            const XmlSource source(file);
            const std::string name = file.stem().string();
            checkTable(source, name, plan);
            const auto rows = plan.tableRows.find(name);
            copy(rows == plan.tableRows.end() ? source.text()
                                              : withRows(source, TABLES.at(name).row, rows->second),
                 "tables/" + file.filename().string(), plan);
        });
    }
}

void planTexts(const fs::path& sources, Plan& plan) {
    if (!fs::is_directory(sources / "localization")) return;
    for (const auto& locale : fs::directory_iterator(sources / "localization")) {
        SeenKeys seen;
        const std::string folder = "localization/" + locale.path().filename().string() + '/';
        for (const fs::path& file : filesIn(locale.path(), ".xml")) {
            plan.attempt([&] {
                const XmlSource source(file);
                checkTexts(source, seen);
                copy(source.text(), folder + file.filename().string(), plan);
            });
        }
    }
}

}  // namespace pack
