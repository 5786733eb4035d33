#pragma once

namespace server {

/// Who may use a route.
enum class Access { ANYONE, PLAYERS };

}  // namespace server
