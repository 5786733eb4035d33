#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

#include "platform/data/Bytes.h"
#include "platform/data/JsonFwd.h"
#include "platform/data/Result.h"

namespace quill {

/// How messages travel between a client and the socket servers, for both ends.
///
/// Everything goes in frames: the payload's length in four bytes, the lowest first, then the
/// payload. An empty frame asks whether the other side still lives, or answers that. Any other
/// payload is one JSON object, compressed; clients write it in ISO-8859-1, servers in UTF-8.

inline constexpr std::size_t MAX_MESSAGE_SIZE = 1 << 20;
inline constexpr std::size_t MAX_INFLATED_SIZE = 8 * MAX_MESSAGE_SIZE;

platform::Bytes encodeFrame(platform::BytesView payload);

/// Cuts what arrives into frames, however it was split on the way.
class FrameReader {
public:
    void add(platform::BytesView bytes);
    /// The payload of the next frame, once it is there whole.
    std::optional<platform::Bytes> next();
    /// Whether the next frame claims to be larger than any message: its sender can't be followed.
    bool isOversized(std::size_t largest = MAX_MESSAGE_SIZE) const;
    bool hasWholeFrame() const;
    /// Bytes that were not taken yet.
    std::size_t waiting() const { return bytes_.size() - taken_; }
    void clear();

private:
    std::optional<std::size_t> length() const;

    platform::Bytes bytes_;
    std::size_t taken_ = 0;
};

/// `message` is the text of a JSON object.
platform::Bytes encodeClientMessage(std::string_view message);
platform::Bytes encodeServerMessage(std::string_view message);

/// The text of the JSON object. An error also for a payload that inflates to far more than a
/// message.
platform::Result<std::string> decodeClientMessage(platform::BytesView payload,
                                                  std::size_t longest = MAX_INFLATED_SIZE);
platform::Result<std::string> decodeServerMessage(platform::BytesView payload);

}  // namespace quill
