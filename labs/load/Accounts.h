#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// Somebody who has logged in before, and has a token from then.
struct KnownAccount {
    std::string id;
    std::string token;
};

/// Adds so many to the file of a server that doesn't run. Passwords are slow to hash on purpose,
/// and nobody who measures anything else wants to wait for them.
std::vector<KnownAccount> makeAccounts(const std::filesystem::path& file, int count);
