/*
 * Wraps payloads in frames with the length in front, finds them again in a stream of arbitrary
 * pieces, and compresses the messages inside. FrameReader gathers bytes through add() and gives
 * payloads out through next(), which moves taken_ forward and leaves the rest in place. Its users
 * have to ask isOversized() too, as a frame above MAX_MESSAGE_SIZE is never handed out and blocks
 * those behind it.
 */
#include "wire/MessageCodec.h"

#include "platform/data/Deflate.h"
#include "platform/data/Encoding.h"

namespace quill {

namespace {

constexpr std::size_t HEADER = 4;

}  // namespace

platform::Bytes encodeFrame(platform::BytesView payload) {
    platform::Bytes frame;
    frame.reserve(HEADER + payload.size());
    for (std::size_t i = 0; i < HEADER; ++i) {
        // A payload of 300 bytes, 0x12C, gets the header 2C 01 00 00.
        frame += static_cast<char>(payload.size() >> (8 * i) & 0xFF);
    }
    return frame.append(payload);
}

void FrameReader::add(platform::BytesView bytes) {
    // Moved to the front only now and then, so that many small frames cost no more than a few.
    if (taken_ > bytes_.size() / 2) {
        bytes_.erase(0, taken_);
        taken_ = 0;
    }
    bytes_.append(bytes);
}

std::optional<std::size_t> FrameReader::length() const {
    if (waiting() < HEADER) return std::nullopt;
    std::size_t length = 0;
    for (std::size_t i = 0; i < HEADER; ++i) {
        // Without the unsigned char, a byte of 0x80 or more could be sign-extended and set all the
        // higher bits.
        length |= std::size_t{static_cast<unsigned char>(bytes_[taken_ + i])} << (8 * i);
    }
    return length;
}

// An incomplete length counts as 0, so it is not oversized yet.
bool FrameReader::isOversized(std::size_t largest) const { return length().value_or(0) > largest; }

bool FrameReader::hasWholeFrame() const {
    const auto size = length();
    return size && *size <= MAX_MESSAGE_SIZE && waiting() >= HEADER + *size;
}

std::optional<platform::Bytes> FrameReader::next() {
    if (!hasWholeFrame()) return std::nullopt;
    const std::size_t size = *length();
    // An empty frame gives an empty payload, which is not the same as nullopt.
    platform::Bytes payload = bytes_.substr(taken_ + HEADER, size);
    taken_ += HEADER + size;
    if (waiting() == 0) clear();
    return payload;
}

void FrameReader::clear() {
    // A string that is only emptied would keep the memory of its longest message.
    platform::Bytes().swap(bytes_);
    taken_ = 0;
}

platform::Bytes encodeClientMessage(std::string_view message) {
    return platform::deflate(platform::jsonToLatin1(message));
}

platform::Bytes encodeServerMessage(std::string_view message) { return platform::deflate(message); }

platform::Result<std::string> decodeClientMessage(platform::BytesView payload,
                                                  std::size_t longest) {
    const auto bytes = platform::inflate(payload, longest);
    if (!bytes) return bytes.error();
    return platform::latin1ToUtf8(*bytes);
}

platform::Result<std::string> decodeServerMessage(platform::BytesView payload) {
    return platform::inflate(payload, MAX_INFLATED_SIZE);
}

}  // namespace quill
