#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "content/pack/Picture.h"
#include "content/pack/Source.h"

namespace pack {

/// What the {names} in a drawing stand for.
using Values = std::map<std::string, std::string>;

/// The drawings of one folder. One drawing serves many pictures: {names} in it are filled in from
/// the row that asks for it, else from the attributes of the drawing's root, else from the colours.
/// "#things" that it doesn't hold itself come from shared.svg or the icons.
class Drawings {
public:
    /// Expects drawings/ and fonts/ below the folder of all sources.
    explicit Drawings(const std::filesystem::path& sources);
    ~Drawings();

    bool has(const std::string& drawing) const;

    /// The finished SVG text. Equal texts give equal pictures.
    std::string fill(const std::string& drawing, const Values& values) const;

    const std::filesystem::path& fonts() const { return fonts_; }

private:
    friend class Filler;

    std::filesystem::path folder_;
    std::filesystem::path fonts_;
    Values colours_;
    std::map<std::string, std::string> icons_;
    std::unique_ptr<XmlSource> shared_;
};

/// The picture of a finished SVG text; throws when the text is no drawing.
Picture render(const std::string& svg);

}  // namespace pack
