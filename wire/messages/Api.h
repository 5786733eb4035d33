#pragma once

/// What clients ask for over HTTP. The answer comes with the reply.
namespace wire::Api {

// ---- Accounts ----
inline constexpr const char* LOGIN = "submitAuthV2";
inline constexpr const char* CHECK_USERNAME = "checkUsernameV2";
inline constexpr const char* CHECK_EMAIL = "checkEmailV2";
inline constexpr const char* ADD_USERNAME = "addUsername";
inline constexpr const char* ADD_EMAIL = "addEmail";
inline constexpr const char* SPOOF_LOGIN = "adminSpoofLogin";
inline constexpr const char* GET_SETTINGS = "getSettings";
inline constexpr const char* SET_NOTIFICATIONS = "notificationSetting";
inline constexpr const char* SET_NOTIFY_TOKEN = "setNotifyToken";
inline constexpr const char* SET_TIMEZONE = "setTimezone";

// ---- The beginning of a session ----
inline constexpr const char* START_DATA = "getStartupData";
// The same in parts, to be asked for again.
inline constexpr const char* CARDS = "getStartupCardsOnly";
inline constexpr const char* DECKS = "getStartupDecksOnly";
inline constexpr const char* PACKS = "getStartupPacksOnly";
inline constexpr const char* STORE_TRACKING = "getUserStoreTrackingOnly";
inline constexpr const char* REWARDS = "getRewardsv2";
inline constexpr const char* SILVER_RECEIVED = "hcReceived";

// ---- Content and news ----
inline constexpr const char* CONTENT = "getCMSVersion";
inline constexpr const char* CONTENT_LANGUAGE = "getCMSLanguage";
inline constexpr const char* NEWS = "getNews.php";

inline constexpr const char* RANKS = "getMultipleRanks";
inline constexpr const char* ERROR_REPORT = "error";

// ---- Messages that come along with any reply. This server has none. ----

inline constexpr const char* CP_GIFT = "cpGift";
inline constexpr const char* LOAD_META_POINTS = "loadMetaCurrency";
inline constexpr const char* LOAD_HARD_CURRENCY = "loadHardCurrency";
inline constexpr const char* HARD_CURRENCY_AWARD = "hcPointsAwarded";

}  // namespace wire::Api
