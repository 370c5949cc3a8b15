/*
 * Gives the framework one place for its names, codes and limits, grouped by theme. Names of
 * domains decide where stored data is looked for, and the platform's name is a part of each list's
 * address, so a changed value can leave existing data or server folders unfound. Nothing here
 * runs; the values are fixed at compile time.
 */
#pragma once

// The framework's constants. Its addresses and its credential are in BuildSettings.
namespace game {

namespace AuthSettings {
inline constexpr const char *AUTH_CONNECTIONID_BOOT_PREFIX = "boot_",
                            *AUTH_CONNECTIONID_REFRESH_TOKEN_PREFIX = "ref_token_";
// A device with no file in this domain counts as booting for the first time, so another name here
// would make known clients look new.
inline constexpr const char *AUTH_STORED_FRAMEWORK_DOMAIN = "framework",
                            *AUTH_STORED_TOKEN_FILENAME = "token.orvanta";
inline constexpr int AUTH_FIRSTBOOT_MAX_RETRY_COUNT = 3, AUTH_TOKENREFRESH_MAX_RETRY_COUNT = 3;
// 10401 lies outside the three digits of HTTP's status codes, so it can't be taken for a server's
// own answer.
inline constexpr int AUTH_HTTP_CODE_UNAUTHORIZED = 401,
                     ORVANTA_HTTP_CODE_INTERNAL_UNAUTHORIZED = 10401,
                     FORCE_FAIL_FIRSTBOOT_CODE = 499, FORCE_FAIL_TOKENREFRESH_CODE = 500;
inline constexpr const char *AUTH_REQUESTHEADER_APPVERSION = "appversion",
                            *AUTH_RESPONSEHEADER_APPVERSION = "appversion",
                            *AUTH_REQUESTHEADER_RESVERSION = "resversion",
                            *AUTH_RESPONSEHEADER_RESVERSION = "resversion";
}  // namespace AuthSettings

namespace BackyardSettings {
inline constexpr int MAINTENANCE_CODE = 599, HTTP_TIMEOUT_CODE = 408;
inline constexpr double HTTP_TIMEOUT_SEC = 5;
inline constexpr const char *HTTP_CODE_ERROR_SUFFIX = "httpResponseCodeError:",
                            *HTTP_TIMEOUT_MESSAGE = "timeout. sec:";
}  // namespace BackyardSettings

namespace AppSettings {
inline constexpr const char *APP_STORED_RUNTIME_MANIFEST_DOMAIN = "app",
                            *APP_STORED_RUNTIME_MANIFEST_FILENAME = "app.runtimemanifest";
}  // namespace AppSettings

namespace AssetBundlesSettings {
// PLATFORM_STR stands between a list's identity and its version, as in "all_asset/Android/0.0.2/".
inline constexpr const char *ASSETBUNDLES_LIST_STORED_DOMAIN = "assetbundles",
                            *PLATFORM_STR = "Android";
inline constexpr const char *ASSETBUNDLES_DOWNLOAD_PREFIX = "assetbundle_",
                            *ASSETBUNDLES_PRELOADLIST_PREFIX = "preloadlist_",
                            *ASSETBUNDLES_ASSETBUNDLELIST_PREFIX = "assetbundlelist_";
inline constexpr double TIMEOUT_SEC = 10;
}  // namespace AssetBundlesSettings

}  // namespace game
