#include "client/core/looks/UIMap.h"

#include "base/ClassInfo.h"

namespace quill {

INJECTABLE(UIMap)

ImageTemplate ImageTemplate::read(const PackagedRow& row) {
    return {
        .sheet = row.text("sheet"),
        .assetName = row.text("asset"),
        .scaleX = row.real("scaleX", 1),
        .scaleY = row.real("scaleY", 1),
    };
}

}  // namespace quill
