#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "content/pack/Atlas.h"
#include "content/pack/Drawings.h"
#include "content/pack/Plan.h"

namespace pack {

// Each kind of content adds its jobs to the plan. FORMATS.md says what comes out.
void planSheets(const std::filesystem::path& sources, const Drawings& drawings, Plan& plan);
void planPictures(const std::filesystem::path& sources, const Drawings& drawings, Plan& plan);
void planSkeletons(const std::filesystem::path& sources, const Drawings& drawings, Plan& plan);
void planFigures(const std::filesystem::path& sources, const Drawings& drawings, Plan& plan);
/// Gives what cards do an animation, and effects an icon, where no table does.
void planLooks(const std::filesystem::path& sources, Plan& plan);
/// Paints the miniature of each card.
void planCards(const std::filesystem::path& sources, const Drawings& drawings, Plan& plan);
void planFonts(const std::filesystem::path& sources, std::shared_ptr<const Drawings> drawings,
               Plan& plan);
void planSounds(const std::filesystem::path& sources, Plan& plan);
void planTables(const std::filesystem::path& sources, Plan& plan);
void planTexts(const std::filesystem::path& sources, Plan& plan);
void planVersions(const std::filesystem::path& sources, Plan& plan);

/// Complains of missing tables and texts without which the client doesn't start.
void checkStart(const std::filesystem::path& sources, Plan& plan);

/// What a row says, and for all else the row that it is "like".
Values valuesOf(const XmlSource& source, pugi::xml_node row);

/// A <Picture name="" drawing="" .../> row whose drawing is filled in; further attributes are
/// values for the drawing, which is the one called `name` unless the row says otherwise. So are
/// `more` values, where the row doesn't give them itself.
struct DrawnRow {
    std::string name;
    std::string svg;
};
DrawnRow drawRow(const XmlSource& source, pugi::xml_node row, const Drawings& drawings,
                 const Values& more = {});

/// Makes an atlas as `SHEET` and this ending, `.png` or `.jpg`. Equal drawings lie in it once.
std::vector<Product> makeSheet(const std::string& sheet, const std::vector<DrawnRow>& rows,
                               const std::string& ending = ".png");

/// Plans the skeleton that stands below this element: its pictures, bones and clips.
void planSkeleton(const std::string& name, const XmlSource& source, pugi::xml_node root,
                  const Drawings& drawings, Plan& plan);

}  // namespace pack
