#include "platform/data/Deflate.h"

#include <zlib.h>

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace platform {

namespace {

// Without the header and the check sum that zlib adds by itself.
constexpr int RAW = -MAX_WBITS;
constexpr std::size_t LARGEST_INPUT = std::numeric_limits<uInt>::max();

z_stream reading(BytesView bytes) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    return stream;
}

// Lets the stream write behind the first `used` bytes of the output.
void writeBehind(z_stream& stream, Bytes& output, std::size_t used) {
    stream.next_out = reinterpret_cast<Bytef*>(output.data() + used);
    stream.avail_out = static_cast<uInt>(std::min(output.size() - used, LARGEST_INPUT));
}

struct Inflater {
    z_stream stream;

    explicit Inflater(BytesView bytes) : stream(reading(bytes)) {
        if (inflateInit2(&stream, RAW) != Z_OK) throw std::bad_alloc();
    }
    ~Inflater() { inflateEnd(&stream); }
};

}  // namespace

Bytes deflate(BytesView bytes) {
    if (bytes.size() > LARGEST_INPUT) throw std::length_error("too many bytes to deflate");
    z_stream stream = reading(bytes);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, RAW, 8, Z_DEFAULT_STRATEGY) !=
        Z_OK) {
        throw std::bad_alloc();
    }
    Bytes deflated(deflateBound(&stream, bytes.size()), '\0');
    writeBehind(stream, deflated, 0);
    ::deflate(&stream, Z_FINISH);
    deflated.resize(stream.total_out);
    deflateEnd(&stream);
    return deflated;
}

Result<Bytes> inflate(BytesView bytes, std::size_t limit) {
    if (bytes.size() > LARGEST_INPUT) return Error{"too many bytes to inflate"};
    Inflater inflater(bytes);
    z_stream& stream = inflater.stream;
    Bytes inflated;
    int state = Z_OK;
    while (state == Z_OK) {
        // One byte beyond the limit tells a text of just that length from a longer one.
        const std::size_t used = stream.total_out;
        if (used > limit) return Error{"inflates to more than the limit"};
        const std::size_t wanted = std::max({2 * used, 4 * bytes.size(), std::size_t{1024}});
        inflated.resize(wanted > limit ? limit + 1 : wanted);
        writeBehind(stream, inflated, used);
        state = ::inflate(&stream, Z_NO_FLUSH);
    }
    if (state == Z_BUF_ERROR) return Error{"deflated data that is cut off"};
    if (state != Z_STREAM_END) return Error{"damaged deflated data"};
    // Plain text that happens to begin like deflated data is told by what is left over.
    if (stream.avail_in > 0) return Error{"deflated data with more behind its end"};
    if (stream.total_out > limit) return Error{"inflates to more than the limit"};
    inflated.resize(stream.total_out);
    return inflated;
}

}  // namespace platform
