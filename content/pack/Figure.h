#pragma once

#include <filesystem>
#include <set>
#include <string>

#include "content/pack/Braces.h"
#include "content/pack/Source.h"

namespace pack {

/// The skeleton of one figure, made from a rig: what the figure's row says takes the place of what
/// the rig wears.
class Figure {
public:
    /// `rows` is the source in which the row stands; `colour` is the paint of its side.
    Figure(const std::filesystem::path& rigs, const XmlSource& rows, pugi::xml_node row,
           std::string colour);

    const XmlSource& source() const { return rig_; }
    pugi::xml_node skeleton() const { return root_; }
    pugi::xml_node clip(const char* name) const;
    /// What the row says of this, else the rig; 0 when neither does.
    double number(const std::string& name) const;

private:
    void fill(pugi::xml_node node);
    void dress(pugi::xml_node bone);
    void addPicture(pugi::xml_node bone, const std::string& name);
    void chooseClips();
    void forgetAbsent(pugi::xml_node clip) const;

    XmlSource rig_;
    pugi::xml_node root_;
    std::string colour_;
    Values values_;
    std::set<std::string> absent_, drawn_;
};

/// SVG for drawings, which fill it in: a figure as it stands, with the ground between its feet at
/// (0, 0), or one part alone. Both have their outline and light.
std::string drawFigure(const Figure& figure);
std::string drawPart(const std::string& name);

/// A figure as it stands, for its card.
struct Portrait {
    std::string svg;  // the groups #hero, and #head, which is all of it for who has none
    double size;      // how much larger the figure is on its card
    double x, y;      // the eyes; for who has none, the middle of the ground
    bool hasFace;
};
Portrait portrait(const Figure& figure);

}  // namespace pack
