#include <fmt/format.h>

#include <algorithm>

#include "content/pack/Kinds.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

std::string describe(const std::string& sheet, const std::vector<Region>& regions) {
    std::string xml = fmt::format("<Sheet image=\"{}.png\">\n", sheet);
    for (const Region& region : regions)
        xml += fmt::format(
            "  <Region name=\"{}\" x=\"{}\" y=\"{}\" width=\"{}\" height=\"{}\" frameX=\"{}\" "
            "frameY=\"{}\" frameWidth=\"{}\" frameHeight=\"{}\"/>\n",
            region.name, region.place.x, region.place.y, region.place.width, region.place.height,
            region.frame.x, region.frame.y, region.frame.width, region.frame.height);
    return xml + "</Sheet>\n";
}

std::vector<Product> makeSheet(const std::string& sheet, const std::vector<DrawnRow>& rows) {
    std::vector<Region> regions;
    for (const DrawnRow& row : rows) regions.push_back({row.name, render(row.svg), {}, {}});
    const Picture atlas = packAtlas(regions);
    return {{sheet + ".png", toPng(atlas)}, {sheet + ".xml", describe(sheet, regions)}};
}

void planSheet(const fs::path& file, const Drawings& drawings, Plan& plan) {
    const XmlSource source(file);
    std::vector<DrawnRow> rows;
    Fingerprint sum;
    for (const auto row : source.root("Sheet").children("Picture")) {
        rows.push_back(drawRow(source, row, drawings));
        for (std::size_t i = 0; i + 1 < rows.size(); ++i)
            if (rows[i].name == rows.back().name) source.fail(row, "this name stands here twice");
    }
    std::sort(rows.begin(), rows.end(),
              [](const DrawnRow& a, const DrawnRow& b) { return a.name < b.name; });
    for (const DrawnRow& row : rows) sum.add(row.name).add(row.svg);
    const std::string sheet = file.stem().string();
    plan.jobs.push_back({"sheet " + sheet, sum.text(), [=] { return makeSheet(sheet, rows); }});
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

void planSheets(const fs::path& sources, const Drawings& drawings, Plan& plan) {
    for (const fs::path& file : filesIn(sources / "sheets", ".xml"))
        plan.attempt([&] { planSheet(file, drawings, plan); });
}

void planPictures(const fs::path& sources, const Drawings& drawings, Plan& plan) {
    const fs::path file = sources / "pictures.xml";
    if (!fs::exists(file)) return;
    plan.attempt([&] {
        const XmlSource source(file);
        for (const auto row : source.root("Pictures").children("Picture"))
            plan.attempt([&] {
                const DrawnRow drawn = drawRow(source, row, drawings);
                plan.jobs.push_back({"picture " + drawn.name, Fingerprint().add(drawn.svg).text(),
                                     [=] { return makePicture(drawn); }});
            });
    });
}

}  // namespace pack
