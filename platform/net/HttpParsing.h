#pragma once

#include <boost/beast/http/parser.hpp>
#include <boost/beast/http/string_body.hpp>
#include <stdexcept>

#include "platform/data/Bytes.h"

namespace platform {

/// Gives the parser what has arrived, and drops what it has taken. More may be needed afterwards,
/// which is no error.
template <bool IS_REQUEST>
boost::system::error_code parseHttp(boost::beast::http::basic_parser<IS_REQUEST>& parser,
                                    Bytes& input) {
    // A body in chunks ends with these at least. The parser stops the program when it is given less
    // of them a second time.
    constexpr BytesView LAST_CHUNK = "0\r\n\r\n";
    boost::system::error_code error;
    while (!error && !parser.is_done() && !input.empty()) {
        const bool isInChunks = parser.is_header_done() && parser.chunked();
        if (isInChunks && input.size() < LAST_CHUNK.size()) break;
        try {
            input.erase(0, parser.put(boost::asio::buffer(input), error));
        } catch (const std::length_error&) {
            // A single line may have 64 KiB, whatever the limit of the whole header.
            error = boost::beast::http::error::header_limit;
        }
    }
    return error == boost::beast::http::error::need_more ? boost::system::error_code() : error;
}

}  // namespace platform
