#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "server/machine/Allowance.h"
#include "server/machine/Machine.h"
#include "server/storage/OwnersFile.h"
#include "wire/messages/Store.h"

namespace server {

class Acts;
class Database;
class Prizes;
struct Act;

/// Codes that bring something, once for each account. Whoever runs the server writes them into
/// `codes.json` in its folder:
///
///     [{"code": "HARE", "reward": ["cardPoints,500", "pack,booster_pack"]}]
///
/// Rewards are those of Prizes. Capitals and small letters are the same.
class PromoCodes {
public:
    PromoCodes(const Machine& machine, const std::filesystem::path& folder, Database& database,
               Prizes& prizes, Acts& acts);

private:
    wire::PromoCodeRedeemed redeem(const Act& act, const wire::RedeemPromoCode& wish);
    void readFile();

    const Machine& machine_;
    OwnersFile file_;
    Database& database_;
    Prizes& prizes_;
    std::map<std::string, std::vector<std::string>> rewards_;  // by code
    Allowance guesses_;                                        // by account and by address
};

}  // namespace server
