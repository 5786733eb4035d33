#pragma once

#include <cstddef>

#include "platform/data/Bytes.h"
#include "platform/data/Result.h"

namespace platform {

/// Raw DEFLATE (RFC 1951, no header), the form of everything that the servers send and receive.
Bytes deflate(BytesView bytes);

/// An error for damaged or cut-off data, and as soon as more than `limit` bytes come out.
Result<Bytes> inflate(BytesView bytes, std::size_t limit);

}  // namespace platform
