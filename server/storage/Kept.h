#pragma once

#include <stdexcept>
#include <string_view>

#include "platform/data/JsonFwd.h"

namespace server {

/// What the server has kept can't be read any more, since a disk turns a bit now and then. That
/// costs the one thing, never the server.
struct Damaged : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Nothing more can be kept until whoever runs the server makes room. Players are told so.
struct DiskFull : std::runtime_error {
    DiskFull() : std::runtime_error("the disk is full, nothing more can be kept") {}
};

/// Reads JSON from the server's memory. Throws Damaged.
json::value readKept(std::string_view text);
json::object readKeptObject(std::string_view text);

}  // namespace server
