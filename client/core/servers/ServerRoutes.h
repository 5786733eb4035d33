#pragma once

/// Messages that the server sends along with HTTP replies.
namespace quill::ServerRoutes {

inline constexpr const char* CP_GIFT = "cpGift";
inline constexpr const char* LOAD_META_POINTS = "loadMetaCurrency";
inline constexpr const char* LOAD_HARD_CURRENCY = "loadHardCurrency";
inline constexpr const char* HARD_CURRENCY_AWARD = "hcPointsAwarded";

}  // namespace quill::ServerRoutes
