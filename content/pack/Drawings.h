#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "content/pack/Braces.h"
#include "content/pack/Picture.h"
#include "content/pack/Source.h"

namespace pack {

/// The drawings of one folder. One drawing serves many pictures: {names} in it are filled in from
/// the row that asks for it, else from the attributes of the drawing's root, else from the colours.
/// "#things" that it doesn't hold itself come from shared.svg, parts/ or the icons. A <figure> in
/// it is dressed like one of skeletons/figures, or by itself; a <part> is a single part of one.
class Drawings {
public:
    /// Expects drawings/ and fonts/ below the folder of all sources.
    explicit Drawings(const std::filesystem::path& sources);
    ~Drawings();

    bool has(const std::string& drawing) const;
    bool hasPart(const std::string& id) const { return parts_.count(id) > 0; }

    /// The finished SVG text. Equal texts give equal pictures. `more` are further things, as SVG,
    /// that the drawing may use.
    std::string fill(const std::string& drawing, const Values& values,
                     const std::string& more = "") const;

    const std::filesystem::path& fonts() const { return fonts_; }

private:
    friend class Filler;

    /// A drawing that others may use, and the file that it comes from.
    struct Part {
        const XmlSource* source;
        pugi::xml_node node;
    };

    void addParts(const std::filesystem::path& file);

    std::filesystem::path folder_;
    std::filesystem::path fonts_;
    std::filesystem::path rigs_;
    Values colours_;
    std::map<std::string, std::string> icons_;
    std::vector<std::unique_ptr<XmlSource>> sources_;
    std::map<std::string, Part> parts_;
    std::map<std::string, pugi::xml_node> figures_;  // the rows of skeletons/figures
};

/// The picture of a finished SVG text; throws when the text is no drawing.
Picture render(const std::string& svg);

}  // namespace pack
