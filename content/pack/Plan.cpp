#include "content/pack/Plan.h"

#include "content/pack/Kinds.h"

namespace pack {

namespace fs = std::filesystem;

DrawnRow drawRow(const XmlSource& source, pugi::xml_node row, const Drawings& drawings,
                 const Values& more) {
    const std::string name = source.text(row, "name");
    Values values;
    for (const auto attribute : row.attributes()) values[attribute.name()] = attribute.value();
    values.insert(more.begin(), more.end());
    const std::string drawing = values.emplace("drawing", name).first->second;
    if (!drawings.has(drawing)) source.fail(row, "there is no drawing \"" + drawing + '"');
    return {name, drawings.fill(drawing, values)};
}

namespace {

/// The tool's own code is a source of all that it makes.
std::string toolFingerprint(const fs::path& sources) {
    Fingerprint sum;
    for (const char* extension : {".cpp", ".h"})
        for (const fs::path& file : filesIn(sources / "pack", extension)) sum.add(readSource(file));
    return sum.text();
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
    const std::string tool = toolFingerprint(sources);
    for (Job& job : plan.jobs)
        job.fingerprint = Fingerprint().add(tool).add(job.fingerprint).text();
    return plan;
}

}  // namespace pack
