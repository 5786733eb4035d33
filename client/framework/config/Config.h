#pragma once

#include <string>

namespace quill {

inline constexpr const char* OS_ANDROID = "android";
inline constexpr const char* OS_IOS = "ios";
inline constexpr const char* OS_PC = "pc";
inline constexpr const char* OS_AMAZON = "amazon";

/// What kind of build this is. While the start singletons are built only `os` is set.
class Config {
public:
    bool pc() const { return os == OS_PC; }
    bool ios() const { return os == OS_IOS; }
    bool android() const { return os == OS_ANDROID; }
    bool amazon() const { return os == OS_AMAZON; }
    std::string platform() const { return pc() && steam ? "steam" : os; }
    bool isPCStandalone() const { return pc() && !steam; }

    std::string os;
    std::string env;
    bool beta = false;
    bool devMode = false;
    bool mac = false;
    bool windows = false;
    bool steam = false;

    // Identifiers of rewarded-video networks.
    std::string superSonicAppKey;
    std::string adColonyZone;
    std::string adColonyAppId;
    std::string chartboostAppId;
    std::string chartboostAppSignature;
    std::string tapjoySdkKey;
    std::string appLovinSdkKey;
};

}  // namespace quill
