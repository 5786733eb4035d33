#pragma once

#include <string>
#include <string_view>

namespace quill {

/// What a player's input must fulfil. Clients test it before they ask; the server can't rely on
/// that.

namespace VerifyName {
/// For new names; older ones may be longer.
inline constexpr int MAX_LENGTH = 12;
/// As it is kept: phones write a blank behind each word. Addresses, searches and messages are
/// trimmed by this, too; nothing is left of blanks alone.
std::string trimmed(std::string_view name);
bool longEnough(std::string_view name);
bool validUsernameCharacters(std::string_view name);
/// All of that.
bool valid(std::string_view name);
/// For names of decks.
bool validCharacters(std::string_view name);
}  // namespace VerifyName

namespace VerifyEmail {
bool valid(std::string_view address);
}

namespace VerifyPassword {
inline constexpr int MIN_LENGTH = 8;
bool longEnough(std::string_view password);
}  // namespace VerifyPassword

}  // namespace quill
