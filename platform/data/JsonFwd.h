#pragma once

#include <boost/json/fwd.hpp>
#include <memory>

namespace json = boost::json;

namespace platform {

/// A message that its sender keeps and may still change until it is really sent.
using Message = std::shared_ptr<json::object>;

}  // namespace platform
