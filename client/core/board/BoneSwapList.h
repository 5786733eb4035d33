#pragma once

#include <string>
#include <vector>

namespace quill {

/// A bone of a skeleton that shows another texture.
struct BoneSwapInfo {
    std::string boneName;
    std::string replacementTexture;
};

using BoneSwapList = std::vector<BoneSwapInfo>;

}  // namespace quill
