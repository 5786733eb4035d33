#pragma once

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"
#include "platform/skeleton/SkeletonData.h"

namespace platform {

/// Reads what a skeleton file says beside its picture; the atlas is left to the caller. Whatever it
/// returns is sound: every name leads somewhere, and every region lies in the picture.
Result<SkeletonData> readSkeleton(BytesView png);

}  // namespace platform
