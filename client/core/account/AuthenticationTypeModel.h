#pragma once

namespace quill {

/// What the login, e-mail and password screens are for just now.
struct AuthenticationTypeModel {
    enum Type {
        NONE,
        NEW_USER,        // name, e-mail address and password of a new account
        LOGIN_EXISTING,  // name and password of an account that exists
        MUST_ADD,        // what the current account lacks
    };
    Type type = NONE;
};

}  // namespace quill
