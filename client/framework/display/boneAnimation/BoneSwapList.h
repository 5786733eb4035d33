#pragma once

#include <string>
#include <vector>

namespace client {

/// A bone of a skeleton that shows another texture.
struct BoneSwapInfo {
    std::string boneName;
    std::string replacementTexture;
};

using BoneSwapList = std::vector<BoneSwapInfo>;

}  // namespace client
