#include "content/pack/Plan.h"

#include <fmt/format.h>

#include "content/pack/Kinds.h"

namespace pack {

namespace fs = std::filesystem;

Values valuesOf(const XmlSource& source, pugi::xml_node row) {
    Values values;
    for (const auto attribute : row.attributes()) values[attribute.name()] = attribute.value();
    const auto like = row.attribute("like");
    if (!like) return values;
    const auto other = row.parent().find_child_by_attribute("name", like.value());
    if (!other) source.fail(row, fmt::format("no row here is called \"{}\"", like.value()));
    for (const auto attribute : other.attributes())
        values.emplace(attribute.name(), attribute.value());
    return values;
}

DrawnRow drawRow(const XmlSource& source, pugi::xml_node row, const Drawings& drawings,
                 const Values& more) {
    const std::string name = source.text(row, "name");
    Values values = valuesOf(source, row);
    values.insert(more.begin(), more.end());
    const std::string drawing = values.emplace("drawing", name).first->second;
    if (!drawings.has(drawing)) source.fail(row, "there is no drawing \"" + drawing + '"');
    return {name, drawings.fill(drawing, values)};
}

namespace {

std::string codeFingerprint(const fs::path& folder) {
    Fingerprint sum;
    for (const char* extension : {".cpp", ".h"})
        for (const fs::path& file : filesIn(folder, extension)) sum.add(readSource(file));
    return sum.text();
}

void addCode(const fs::path& sources, std::vector<Job>& jobs) {
    std::map<std::string, std::string> codes;
    for (Job& job : jobs) {
        std::string& code = codes[job.code];
        if (code.empty()) code = codeFingerprint(sources / job.code);
        job.fingerprint = Fingerprint().add(code).add(job.fingerprint).text();
    }
}

}  // namespace

Plan planContent(const fs::path& sources) {
    Plan plan;
    plan.attempt([&] {
        const auto drawings = std::make_shared<const Drawings>(sources);
        planSheets(sources, *drawings, plan);
        planPictures(sources, *drawings, plan);
        planSkeletons(sources, *drawings, plan);
        planFigures(sources, *drawings, plan);
        planCards(sources, *drawings, plan);
        planFonts(sources, drawings, plan);
    });
    planSounds(sources, plan);
    planLooks(sources, plan);
    planTables(sources, plan);
    planTexts(sources, plan);
    planVersions(sources, plan);
    // Whoever only draws goes without the rest of the game.
    if (fs::is_directory(sources / "game")) checkStart(sources, plan);
    addCode(sources, plan.jobs);
    return plan;
}

}  // namespace pack
