/*
 * Turns hexadecimal text into a JSON value in three steps: hex to bytes, CBC deciphering with the
 * payload key of the build settings, and parsing.
 */
#include "client/core/servers/DecryptCommunication.h"

#include <stdexcept>

#include "client/framework/config/BuildSettings.h"
#include "client/framework/config/Config.h"
#include "platform/data/Cipher.h"
#include "platform/data/Encoding.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(DecryptCommunication)

namespace {
constexpr std::size_t KEY_SIZE = 32;
constexpr std::size_t VECTOR_SIZE = 16;
}  // namespace

json::value DecryptCommunication::decrypt(std::string_view data) const {
    const auto bytes = platform::fromHex(data);
    if (settings_->payloadKey.size() != KEY_SIZE) throw std::runtime_error("INVALID KEY!");
    // No value means that the text was no hexadecimal. The content must also go beyond the 16
    // bytes of the vector: 32 hex digits are refused, 34 go on to the cipher.
    if (!bytes || bytes->size() <= VECTOR_SIZE) throw std::runtime_error("INVALID CONTENT!");
    const auto text = platform::decipherCbc(settings_->payloadKey, *bytes);
    if (!text) throw std::runtime_error(text.error().text);
    auto value = platform::parseJson(*text);
    if (value) return std::move(*value);
    // Without the text: it may be the opponent's hand, and errors are reported.
    if (config_->android()) throw std::runtime_error("decrypt parse error");
    return nullptr;
}

}  // namespace quill
