#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <set>

#include "content/pack/ContentTables.h"
#include "content/pack/Kinds.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

std::string describe(const std::string& name, const Region& region) {
    return fmt::format(
        "  <Region name=\"{}\" x=\"{}\" y=\"{}\" width=\"{}\" height=\"{}\" frameX=\"{}\" "
        "frameY=\"{}\" frameWidth=\"{}\" frameHeight=\"{}\"/>\n",
        name, region.place.x, region.place.y, region.place.width, region.place.height,
        region.frame.x, region.frame.y, region.frame.width, region.frame.height);
}

/// How far an animation is at `time`, from 0 to 1, for drawings that ask for it.
Values momentAt(double time) {
    const std::pair<const char*, double> curves[] = {
        {"time", time},
        {"left", 1 - time},
        {"in", time * time},                                    // begins slowly
        {"out", 1 - (1 - time) * (1 - time)},                   // ends slowly
        {"arc", 4 * time * (1 - time)},                         // there and back
        {"pop", std::sin(std::numbers::pi * std::sqrt(time))},  // quickly there, slowly back
        {"first", std::min(1.0, time * 2)},                     // over after one half
        {"second", std::max(0.0, time * 2 - 1)},                // begins after one half
    };
    Values values;
    for (const auto& [name, value] : curves) values[name] = fmt::format("{:.4f}", value);
    return values;
}

/// <Frames name="" drawing="" count="" each=""/>: a drawing at `count` moments, each of which stays
/// for `each` frames of a sixtieth of a second.
void addFrames(const XmlSource& source, pugi::xml_node row, const Drawings& drawings,
               std::vector<DrawnRow>& rows) {
    const int count = static_cast<int>(source.number(row, "count"));
    const int each = static_cast<int>(source.number(row, "each", 1));
    for (int i = 0; i < count * each; ++i) {
        if (i % each == 0)
            rows.push_back(drawRow(source, row, drawings, momentAt((i / each + 0.5) / count)));
        else
            rows.push_back(rows.back());
        rows.back().name = fmt::format("{}-{:03}", source.text(row, "name"), i);
    }
}

/// By which keys screens know the pictures of the sheets, and at which scale they show them.
class Keys {
public:
    /// keys="KEY KEY:SCALE"; without that the key is what follows "qm_" in the name, if it has
    /// that.
    void add(const XmlSource& source, pugi::xml_node picture) {
        constexpr std::string_view PREFIX = "qm_";
        const std::string name = source.text(picture, "name");
        const auto own = picture.attribute("keys");
        const std::string keys = own                        ? own.value()
                                 : name.starts_with(PREFIX) ? name.substr(PREFIX.size())
                                                            : "";
        const Values values = valuesOf(source, picture);
        const auto number = [&](const char* value, double otherwise) {
            const auto found = values.find(value);
            return found == values.end() ? otherwise : toNumber(found->second).value_or(otherwise);
        };
        const double usual = number("scale", 0.807), squash = number("squash", 1);
        for (const std::string& word : splitText(keys, ' ')) {
            const auto parts = splitText(word, ':');
            const double scale = parts.size() > 1 ? toNumber(parts[1]).value_or(usual) : usual;
            const std::string row = fmt::format(
                "  <Picture name=\"{}\" sheet=\"{}\" assetName=\"{}\" scaleX=\"{:.4g}\" "
                "scaleY=\"{:.4g}\"/>\n",
                parts[0], source.file().stem().string(), name, scale, scale / squash);
            if (!rows_.emplace(parts[0], row).second)
                source.fail(picture, "another picture has the key \"" + parts[0] + '"');
        }
    }
    const std::map<std::string, std::string>& rows() const { return rows_; }
    /// The table that the client reads.
    std::string table() const {
        std::string rows = "<List>\n";
        for (const auto& [key, row] : rows_) rows += row;
        return rows + "</List>\n";
    }

private:
    std::map<std::string, std::string> rows_;
};

void planSheet(const fs::path& file, const Drawings& drawings, Keys& keys, Plan& plan) {
    const XmlSource source(file);
    std::vector<DrawnRow> rows;
    std::set<std::string> names;
    Fingerprint sum;
    for (const auto row : source.root("Sheet").children()) {
        if (!names.insert(source.text(row, "name")).second)
            source.fail(row, "this name stands here twice");
        keys.add(source, row);
        if (row.name() == std::string_view("Frames"))
            addFrames(source, row, drawings, rows);
        else
            rows.push_back(drawRow(source, row, drawings));
    }
    std::sort(rows.begin(), rows.end(),
              [](const DrawnRow& a, const DrawnRow& b) { return a.name < b.name; });
    const std::string sheet = file.stem().string();
    for (const DrawnRow& row : rows) {
        sum.add(row.name).add(row.svg);
        plan.pictures.insert(sheet + '/' + row.name);
    }
    plan.jobs.push_back(
        {"sheet " + sheet, sum.text(), [=] { return makeSheet(sheet, rows, ".png"); }});
}

std::vector<Product> makePicture(const DrawnRow& row) {
    const Picture picture = render(row.svg);
    const bool photo = fs::path(row.name).extension() == ".jpg";
    if (photo) return {{row.name, toJpeg(picture, 90)}};
    Picture clean = picture;
    clean.bleed();
    return {{row.name, toPng(clean)}};
}

}  // namespace

std::vector<Product> makeSheet(const std::string& sheet, const std::vector<DrawnRow>& rows,
                               const std::string& ending) {
    std::vector<Region> regions;
    std::map<std::string_view, std::size_t> drawn;  // equal drawings lie in the atlas once
    for (const DrawnRow& row : rows)
        if (drawn.emplace(row.svg, regions.size()).second)
            regions.push_back({row.name, render(row.svg), {}, {}});
    const Picture atlas = packAtlas(regions);
    std::string xml = "<Sheet image=\"" + sheet + ending + "\">\n";
    for (const DrawnRow& row : rows) xml += describe(row.name, regions[drawn.at(row.svg)]);
    return {{sheet + ending, ending == ".jpg" ? toJpeg(atlas, 88) : toPng(atlas)},
            {sheet + ".xml", xml + "</Sheet>\n"}};
}

void planSheets(const fs::path& sources, const Drawings& drawings, Plan& plan) {
    Keys keys;
    for (const fs::path& file : filesIn(sources / "sheets", ".xml"))
        plan.attempt([&] { planSheet(file, drawings, keys, plan); });
    if (keys.rows().empty()) return;
    for (const auto& [key, row] : keys.rows()) plan.pictureKeys.insert(key);
    const std::string table = keys.table();
    plan.jobs.push_back({"keys of pictures", Fingerprint().add(table).text(), [table] {
                             return std::vector<Product>{{"tables/pictures.xml", table}};
                         }});
}

void planPictures(const fs::path& sources, const Drawings& drawings, Plan& plan) {
    const fs::path file = sources / "pictures.xml";
    if (!fs::exists(file)) return;
    plan.attempt([&] {
        const XmlSource source(file);
        for (const auto row : source.root("Pictures").children("Picture"))
            plan.attempt([&] {
                const DrawnRow drawn = drawRow(source, row, drawings);
                plan.pictures.insert(drawn.name);
                plan.jobs.push_back({"picture " + drawn.name, Fingerprint().add(drawn.svg).text(),
                                     [=] { return makePicture(drawn); }});
            });
    });
}

}  // namespace pack
