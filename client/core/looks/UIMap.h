#pragma once

#include <string>
#include <string_view>

#include "base/PackagedTable.h"

namespace quill {

/// Where a picture of the interface lies, and by what it is scaled to its size in design units.
struct ImageTemplate {
    static constexpr const char* ELEMENT = "Picture";

    std::string name;
    std::string sheet;
    std::string assetName;
    double scaleX = 1;
    double scaleY = 1;
};
BOOST_DESCRIBE_STRUCT(ImageTemplate, (), (name, sheet, assetName, scaleX, scaleY))

/// The pictures of the interface by the keys under which screens know them. The content tool makes
/// the table of the sheets.
class UIMap : public PackagedTable<ImageTemplate> {
public:
    /// Null for a key that no picture has.
    const ImageTemplate* getImage(std::string_view key) const { return getData(key); }
};

}  // namespace quill
