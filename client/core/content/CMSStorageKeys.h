#pragma once

/// Where content versions are kept on the device.
namespace quill::CMSStorageKeys {

inline constexpr const char* INDEX = "cms_index";
inline constexpr const char* LATEST_KNOWN_VERSION = "cmsLatestKnownVersion";
inline constexpr const char* VERSION_LIST = "cmsVersionList";

/// Followed by the version.
inline constexpr const char* VERSION = "cms_version";
inline constexpr const char* DATA = "cmsData";
inline constexpr const char* ACCESS_TIME = "cmsAccessTime";

inline constexpr const char* PRUNE = "cms_prune";
inline constexpr const char* LAST_PRUNE_TIME = "cmsLastPruneTime";

}  // namespace quill::CMSStorageKeys
