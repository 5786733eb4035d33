#pragma once

#include <boost/json/value.hpp>
#include <string_view>

#include "base/Inject.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class Config;
struct BuildSettings;

/// Reads what the servers send enciphered, as hexadecimal text.
class DecryptCommunication {
public:
    /// Throws when the text can't be deciphered. Null for what is no JSON, except on Android, where
    /// that too is an error.
    json::value decrypt(std::string_view data) const;

private:
    Inject<BuildSettings> settings_;
    Inject<Config> config_;
};

}  // namespace quill
