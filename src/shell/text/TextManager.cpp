/*
 * Keeps the texts of one language by their ids and builds from them, and from fixed patterns, the
 * strings that screens show. The first call of instance() starts a load; until SetTable has filled
 * the table, Get gives an empty text, so whoever asks too early has to ask again. Get,
 * GetConbineText and getOr differ in what an unknown id gives: the id itself, nothing, or words of
 * the caller.
 */
#include "shell/text/TextManager.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <memory>
#include <span>
#include <stdexcept>

#include "assets/loading/AssetManager.h"
#include "base/addresses/AppDefine.h"
#include "base/Connected.h"
#include "base/formats/TextTable.h"
#include "base/formats/UtilityTime.h"
#include "engine/core/Log.h"
#include "engine/text/MissingTexts.h"
#include "shell/text/PooledNames.h"

namespace game {
namespace {

// Pads but cuts nothing: 7 gives "07", 123 stays "123".
std::string atLeastTwoDigits(int64_t number) {
    return TextValue(number).in("D2");
}

std::string colored(const std::string& tag, const std::string& text) {
    return tag + text + "</Color>";
}

// With the patterns of strftime.
std::string localTime(const char* pattern, int64_t unixTime) {
    std::time_t time = unixTime;
    std::tm here{};
    localtime_r(&time, &here);
    // strftime returns 0 when the result doesn't fit, and the string is then empty, so a longer
    // pattern may need more room.
    char text[64];
    return {text, std::strftime(text, sizeof text, pattern, &here)};
}

}  // namespace

// --- the table ---

TextManager& TextManager::instance() {
    // The object is stored before its load starts, so a call of instance() from within the load
    // finds it there.
    static std::unique_ptr<TextManager> instanceObject;
    if (!instanceObject) {
        instanceObject = std::make_unique<TextManager>();
        instanceObject->ReloadLocalizeText();
    }
    return *instanceObject;
}

void TextManager::Init(LANGUAGE lang) {
    uselang = lang;
    ReloadLocalizeText();
}

// Clearing the bag drops a load still under way, so a table of the former language can't land on
// top of the new one.
void TextManager::ReloadLocalizeText() {
    if (uselang != JAPANESE && uselang != ENGLISH) {
        throw std::logic_error("TextManager Init failed.");
    }
    isLoaded = false;
    LoadTextDataDisposable.clear();
    start(LoadTextDataDisposable,
          load(AppDefine::getResourceURL_CsvData(uselang == JAPANESE ? "Texts/LocalizeText_JPN"
                                                                     : "Texts/LocalizeText_ENG")));
}

Routine<> TextManager::load(std::string path) {
    auto request = AssetManager::Asset_LoadAssetAsyncCheckInResource<TextAsset>(path);
    co_await until([&] { return request->isDone; });
    if (request->asset) {
        SetTable(*request->asset);
    } else {
        // With the texts it had before, if any, the game can go on.
        logError("the text table is missing: ", path);
        isLoaded = true;
    }
}

void TextManager::SetTable(std::string_view file) {
    sDictionary.clear();
    engine::forgetMissingTexts();
    for (const TextRow& row : readTextTable(file)) {
        if (row.size() > 1) {
            // Of lines with the same id the first one counts, for try_emplace leaves an existing
            // entry alone.
            sDictionary.try_emplace(std::string(row[0]), withLineFeeds(row[1]));
        } else if (!row[0].empty()) {
            logWarning("the text table has a line without a text: ", row[0]);
        }
    }
    isLoaded = true;
}

std::string TextManager::Get(const std::string& key) const {
    // While the table loads, any id would look unknown, so this comes before the log.
    if (!isLoaded) return "";
    auto found = sDictionary.find(key);
    if (found != sDictionary.end()) return found->second;
    logError("there is no text ", key);
    engine::noteMissingText(key);
    return key;
}

// The empty fallback sets this apart from format(), which goes through Get and would show the id.
std::string TextManager::GetConbineText(const std::string& key,
                                        const std::vector<TextValue>& words) const {
    return getOr(key, "", words);
}

std::string TextManager::LoadRuleTextFilePath() const {
    switch (uselang) {
        case JAPANESE:
            return AppDefine::getResourceURL_TextData("Texts/rules_JPN_Google");
        case ENGLISH:
            return AppDefine::getResourceURL_TextData("Texts/rules_ENG");
    }
    throw std::logic_error("TextManager LoadRuleText failed.");
}

// What only looks like an id, such as "SHOP_TITLE", goes to Get as well, so that a text missing
// from the table is logged; while the table loads it is empty. "12_000" has no letters and "Shop"
// has small ones, so both stay as written unless the table has them.
std::string TextManager::forLayout(const std::string& written) {
    const TextManager& texts = instance();
    bool isId = std::all_of(written.begin(), written.end(), [](char c) {
        return (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
    });
    bool hasLetters = written.find_first_not_of("0123456789_") != written.npos;
    return texts.isGet(written) || (isId && hasLetters) ? texts.Get(written) : written;
}

// --- numbers ---

std::string TextManager::longToStringCommaWithPlusMinus(int64_t num) {
    return (num < 0 ? "" : "+") + withCommas(num);
}

// Cuts and doesn't round: 19,999 gives "1万" in Japanese, 1,999,999 gives "1M" in English, and 999
// stays "999". Units must stand from large to small, since the first that fits is taken.
std::string TextManager::longToStringRoundInUnits(int64_t num) const {
    struct Unit {
        int64_t size;
        const char* name;
    };
    static constexpr Unit kJapanese[] = {{10'000, "万"}},
                          kEnglish[] = {{1'000'000, "M"}, {1'000, "K"}};
    for (const Unit& unit : uselang == JAPANESE ? std::span<const Unit>(kJapanese) : kEnglish) {
        if (num / unit.size != 0) return std::to_string(num / unit.size) + unit.name;
    }
    return std::to_string(num);
}

// --- colours ---

std::string TextManager::TagAttach_NameColorByRarity(const std::string& basestr, int rarity) {
    // Rarity 1 takes the first colour and 8 the last; outside that range the text stays without a
    // mark.
    static constexpr const char* kColors[] = {"000000", "0000FF", "00FF80", "00FF00",
                                              "FFFF00", "FF8000", "FF0000", "8000FF"};
    if (rarity < 1 || rarity > static_cast<int>(std::size(kColors))) return basestr;
    return colored(text("<Color=#", kColors[rarity - 1], ">"), basestr);
}

// The colour is a number of the form 0xRRGGBB: 255 gives "<Color=#0000ff>".
std::string TextManager::TagAttach_NameColor(const std::string& basestr, int color) {
    char tag[32];
    std::snprintf(tag, sizeof tag, "<Color=#%06x>", static_cast<unsigned>(color));
    return colored(tag, basestr);
}

std::string TextManager::getItemRarityText(int rarity) {
    return TagAttach_NameColorByRarity(std::to_string(rarity), rarity);
}

std::string TextManager::getItemJuwelLevelText(int lv) {
    return colored("<Color=#80FF00>", "Lv" + std::to_string(lv));
}

// Shows three places, with the zeros in front in black and the rest in blue: 42 is a black 0, then
// a blue 4 and 2. In 105 the 0 is blue, since hasBegun stays set after the first digit that isn't
// 0.
std::string TextManager::getHomeLevelText(int level) {
    std::string shown;
    bool hasBegun = false;
    for (int place : {100, 10, 1}) {
        int digit = level / place % 10;
        hasBegun |= digit != 0;
        shown += text("<color=#", hasBegun ? "0077AC" : "000000", ">", digit, "</color>");
    }
    return shown;
}

// --- counts, levels and labels ---

std::string TextManager::getItemCountWithMaxText(int count, int max) {
    return text(count, "/", max);
}

std::string TextManager::GetItemName_CountAdd(const std::string& name, int count) const {
    return name + getItemCountText(count);
}

std::string TextManager::getEquipAvailableRankText(int rank) const {
    return GetConbineText("PLAYER_RANK_V", {rank});
}

std::string TextManager::GetAwakeStageText(int awaken) const {
    return awaken == 0 ? Get("UN_KAKUSEI") : GetConbineText("KAKUSEI_STAGE_V", {awaken});
}

// Counts from 0, so 0 gives "★1装備".
std::string TextManager::GetAutoSellButtonName(int num) {
    return text("★", num + 1, "装備");
}

std::string TextManager::getLoginBonusDayText(int pos) {
    return text(pos + 1, "日目");
}

std::string TextManager::getRaidBossHPText(int64_t current, int64_t max) {
    return text(current, "/", max);
}

std::string TextManager::getRaidBossJoinCount(int64_t current, int64_t max) {
    return text(current, "/", max);
}

std::string TextManager::getTextNewFunctionReleaseNames() {
    auto names = Connected<PooledNames>::get().getNewFunctionReleaseNames();
    std::string lines;
    for (const std::string& name : names) lines += name + "\n";
    return lines;
}

// --- names by code ---

std::string TextManager::getEquipMainCategoryName(int main) const {
    return main >= 1 && main <= 3 ? getStatusNameText(main) : "";
}

// Main categories share the status names 1 to 3 and sub categories those from 4 on: sub 2 is
// status 5, "SATISFACTION".
std::string TextManager::getEquipSubCategoryName(int sub) const {
    return sub >= 1 && sub <= 5 ? getStatusNameText(sub + 3) : "";
}

std::string TextManager::getEquipCategoryNameText(int main, int sub) const {
    std::string name = getEquipMainCategoryName(main);
    // A sub of 0 stands for no sub category and takes a pattern with one name.
    if (sub == 0) return GetConbineText("EQUIP_CATEGORY_NAME_SINGLE_V", {name});
    return GetConbineText("EQUIP_CATEGORY_NAME_DOUBLE_V", {name, getEquipSubCategoryName(sub)});
}

std::string TextManager::getStatusNameText(int id) const {
    static constexpr const char* kIds[] = {
        "AGRICULTURAL", "INDUSTRY", "COMMERCIAL",        "GDP",
        "SATISFACTION", "MIND",     "ATTRACT_CUSTOMERS", "ENDURANCE"};
    return id >= 1 && id <= static_cast<int>(std::size(kIds)) ? Get(kIds[id - 1]) : "";
}

// The index counts from 0 but status ids from 1, so index 0 is "AGRICULTURAL".
std::string TextManager::GetEquipUpStatusText(int index, int64_t value) const {
    return getStatusNameText(index + 1) + " " + longToStringCommaWithPlusMinus(value);
}

std::string TextManager::getGvgLeagueNameText(int type) const {
    constexpr int kChallenge = 1;
    return Get(type == kChallenge ? "CHALLENGE_LEAGUE" : "STAR_LEAGUE");
}

// The number comes unchecked; one that no case names falls through the switch and gives an empty
// text. The English words serve while the table is loading or lacks the id.
std::string TextManager::getRaidBossShareAreaText(int areatype) const {
    switch (RaidShareWithType(areatype)) {
        case RaidShareWithType::Self:
            return getOr("SELF", "Self");
        case RaidShareWithType::Guild:
            return getOr("GUILD", "Guild");
        case RaidShareWithType::Everyone:
        case RaidShareWithType::EveryoneAndGuild:
            return getOr("RAIDSYUTUGEKIREADY_BTN_SUPPORTREQUEST_ALL", "All");
    }
    return "";
}

std::string TextManager::getRaidBossAssistWithText(int assist_with) const {
    switch (RaidAssistWithType(assist_with)) {
        case RaidAssistWithType::Self:
            return getOr("RAIDMARSHALING_ASSISTWITH_SELF", "Discovered by Self");
        case RaidAssistWithType::Guild:
            return getOr("RAIDMARSHALING_ASSISTWITH_GUILD", "Alert from Guild Member");
        case RaidAssistWithType::Everyone:
            return getOr("RAIDMARSHALING_ASSISTWITH_EVERYONE", "Alert from World");
    }
    return "";
}

// The type becomes part of the id: 3 asks for "STORYROCKMESSAGE_TYPE3_V". A type without a text
// gives an empty string.
std::string TextManager::getStoryLockMessageByLockStatus(int locktype,
                                                         const std::string& lockvalue) const {
    return GetConbineText(text("STORYROCKMESSAGE_TYPE", locktype, "_V"), {lockvalue});
}

// --- dates and durations ---

// What has no date, as far as the server says, comes as 0.
std::string TextManager::getTimeStampText(int64_t timestamp) {
    return timestamp == 0 ? "----/--/-- --:--" : localTime("%Y/%m/%d %H:%M", timestamp);
}

std::string TextManager::getTimeStampText_Day(int64_t timestamp) {
    return timestamp == 0 ? "" : localTime("%Y/%m/%d", timestamp);
}

std::string TextManager::getTimeStampTextForChat(int64_t timestamp) {
    return localTime("%m/%d %H:%M", timestamp / 1000);
}

std::string TextManager::GetPresentBoxReceiveLimit(int64_t timestamp) const {
    return Get("UKETORIKIGENTITLE") + getTimeStampText(timestamp);
}

// Time that has run out shows as 00:00:00. Hours don't wrap at a day: 3,725 gives "01:02:05" and
// 360,000 gives "100:00:00".
std::string TextManager::getTimeMinSecText(int64_t srctime) {
    int64_t time = std::max<int64_t>(srctime, 0);
    return text(atLeastTwoDigits(time / 3600), ":", atLeastTwoDigits(time / 60 % 60), ":",
                atLeastTwoDigits(time % 60));
}

// Ten million ticks make a second, so 37,250,000,000 are 3,725 seconds: "01時間02分05秒".
std::string TextManager::getRaidBossRemainTime(int64_t ticktime) {
    int64_t time = std::max<int64_t>(ticktime, 0) / 10'000'000;
    return text(atLeastTwoDigits(time / 3600), "時間", atLeastTwoDigits(time / 60 % 60), "分",
                atLeastTwoDigits(time % 60), "秒");
}

// Seconds left over are dropped: 3,725 gives "1時間2分".
std::string TextManager::getTextPassBattleTimeBySec(int sec) {
    return text(sec / 3600, "時間", sec % 3600 / 60, "分");
}

std::string TextManager::getTextPassBattleAverageTime(int sec) {
    return text(sec, "秒");
}

// Empty from four whole days on, then whole days only, so 3 days and 23 hours show "3日". Under a
// day it is hours and minutes: 59,999 ms give "00:01", and time that has run out gives "00:00".
std::string TextManager::GetHomeBannerHurryText(std::chrono::milliseconds left) const {
    using namespace std::chrono;
    constexpr int64_t kDaysWithoutHurry = 4;
    int64_t wholeDays = duration_cast<days>(left).count();
    if (wholeDays >= kDaysWithoutHurry) return "";
    std::string shown;
    if (wholeDays > 0) {
        shown = text(wholeDays, "日");
    } else {
        // The minute under way counts, so the last one of the day shows 24:00.
        int64_t begun = left.count() <= 0 ? 0 : duration_cast<minutes>(left).count() + 1;
        shown = atLeastTwoDigits(begun / 60) + ":" + atLeastTwoDigits(begun % 60);
    }
    return format("HOMEBANNER_HURRY_V", {shown});
}

// Counts days from 1899-12-30, so "45000" is 2023-03-15 and gives month 3 and day 15; the year
// isn't shown. A fraction is cut off.
std::string TextManager::GetVessamorBirthdayText(const std::string& age) const {
    using namespace std::chrono;
    constexpr double kLastDay = 2'958'465;  // 9999-12-31
    double day = 0;
    auto read = std::from_chars(age.data(), age.data() + age.size(), day);
    // Written with a negation so that NaN, which from_chars can read, is turned away too. The
    // limit also keeps the cast to int below within its range.
    if (read.ec != std::errc{} || !(std::abs(day) <= kLastDay)) return "";
    year_month_day date(sys_days(December / 30 / 1899) + days(static_cast<int>(day)));
    return GetConbineText("PROFILE_BIRTHDAY_V",
                          {static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day())});
}

std::string TextManager::GetVessamorTextHeightWeightText(const std::string& height,
                                                         const std::string& weight) const {
    return GetConbineText("PROFILE_HEIGHT_WEIGHT_V", {height, weight});
}

// With nothing to load it is 100 percent, which also avoids a division by 0. The product is taken
// in 64 bits, since an int would overflow from about 21 million KB on. The percentage is padded to
// four places, so the text keeps its width as the number grows.
std::string TextManager::getTextLoadingProgress(int currentKB, int maxKB) {
    int64_t percent = maxKB == 0 ? 100 : int64_t{currentKB} * 100 / maxKB;
    return formatText("{0:N0}KB/{1:N0}KB{2,4}%", {currentKB, maxKB, percent});
}

// --- what was received ---

std::string TextManager::itemLine(int itemId, int num) const {
    return Connected<PooledNames>::get().getSDItemDataName(itemId) + " " + getItemCountText(num);
}

std::string TextManager::oneReceiveText(const std::vector<std::string>& items,
                                        bool isToPresentbox) {
    std::string lines = "報酬を受け取りました<Color=#FFFF00>";
    for (const std::string& item : items) lines += "\n" + item;
    lines += "</Color>";
    if (isToPresentbox) lines += "\n※報酬をメールに送付しました。";
    return lines;
}

// Six items are all listed; of nine, five are listed and the last line counts the other 4. That
// line stands after the closing tag and so isn't coloured, which is why its line break is added
// separately.
std::string TextManager::ikkatuReceiveText(const std::vector<std::string>& items,
                                           bool isToPresentbox) {
    constexpr size_t kMostLines = 6;
    // The last line tells how many more there are when they don't fit.
    size_t listed = items.size() > kMostLines ? kMostLines - 1 : items.size();
    std::string lines = "一括で報酬を受け取りました<Color=#FFFF00>";
    for (size_t i = 0; i < listed; ++i) lines += "\n" + items[i];
    if (listed < items.size()) lines += "\n";
    lines += "</Color>";
    if (listed < items.size()) {
        lines += text("その他", items.size() - listed, "種類のアイテムを受け取りました。");
    }
    if (isToPresentbox) lines += "\n※一部報酬をメールに送付しました。";
    return lines;
}

}  // namespace game
