#pragma once

#include <string>

#include "base/PackagedTable.h"

namespace quill {

/// The icon by which a piece shows an effect.
struct EffectIconData {
    static constexpr const char* ELEMENT = "Effect";

    std::string name;
    std::string sheet;
    std::string asset;
    double offsetX = 0;  // design points
    bool tooltipOnly = false;
    bool noTooltip = false;
    bool isSecret = false;  // only the piece's owner sees it
};
BOOST_DESCRIBE_STRUCT(EffectIconData, (),
                      (name, sheet, asset, offsetX, tooltipOnly, noTooltip, isSecret))

/// The packaged table of the icons of effects.
class EffectIconRepository : public PackagedTable<EffectIconData> {
public:
    const EffectIconData* get(std::string_view effect) const { return getData(effect); }
};

}  // namespace quill
