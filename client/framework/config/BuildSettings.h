#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace quill {

/// What differs from one publisher of the game to the next: addresses, keys and names that have no
/// place in the code. The start-up fills it in; by itself it is neutral.
struct BuildSettings {
    /// 32 bytes that encipher the safe store; without them each installation makes its own.
    std::string storageKey;
    /// 32 letters and digits that decipher what the servers send enciphered.
    std::string payloadKey;

    /// Without an address nothing is sent.
    std::string analyticsAddress;
    std::string analyticsKey;
    /// Accounts whose play isn't measured.
    std::vector<std::string> analyticsExcludedUsers;

    std::string pushSenderId;

    /// The game's own web site, without a slash at the end. While there is none, nothing that would
    /// open it is shown.
    std::string webSite;

    /// In lower case.
    std::vector<std::string> administrators;
};

/// Whether the name, in any letter case, is among these.
bool isListed(std::string_view name, const std::vector<std::string>& lowerCaseNames);

}  // namespace quill
