#pragma once

#include "base/Inject.h"

namespace quill {

struct BuildSettings;
class Config;
class User;

/// Whether the login screen is offered as the administrators' way into other accounts. The server
/// judges each such login by itself.
class AdminLoginStrategy {
public:
    bool enabled();

private:
    Inject<BuildSettings> settings_;
    Inject<Config> config_;
    Inject<User> user_;
};

}  // namespace quill
