#include "server/accounts/AccountInput.h"

#include "wire/VerifyInput.h"

namespace server {

namespace {

// Far beyond what the client's field takes.
constexpr std::size_t LONGEST_EMAIL = 254;

}  // namespace

bool isGoodName(std::string_view name) {
    return name.size() <= quill::VerifyName::MAX_LENGTH && quill::VerifyName::longEnough(name) &&
           quill::VerifyName::validUsernameCharacters(name);
}

bool isGoodEmail(std::string_view email) {
    return email.size() <= LONGEST_EMAIL && quill::VerifyEmail::valid(email);
}

bool isGoodPassword(std::string_view password) {
    return quill::VerifyPassword::longEnough(password);
}

}  // namespace server
