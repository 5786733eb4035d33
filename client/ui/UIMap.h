#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

namespace quill {

/// Where a picture of the interface lies, and by what it is scaled to its size in design units.
struct ImageTemplate {
    std::string sheet;
    std::string assetName;
    double scaleX = 1;
    double scaleY = 1;
};

/// The pictures of the interface by the keys under which screens know them.
class UIMap {
public:
    void postConstruct();

    /// Null for a key that nobody registered.
    const ImageTemplate* getImage(std::string_view key) const;
    void addImage(std::string_view key, ImageTemplate image);

private:
    std::unordered_map<std::string, ImageTemplate> images_;
};

}  // namespace quill
