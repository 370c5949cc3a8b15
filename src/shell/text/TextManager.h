#pragma once

#include <chrono>
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/formats/TextFormat.h"
#include "base/formats/Wording.h"
#include "base/Game.h"

namespace game {

// The texts that screens show, by their ids, and the one way in which numbers, dates and names are
// written everywhere.
class TextManager : public Wording {
public:
    enum LANGUAGE { JAPANESE, ENGLISH };
    enum class RaidShareWithType { Self, Guild, Everyone, EveryoneAndGuild };
    enum class RaidAssistWithType { Self, Guild, Everyone };

    static constexpr Color DefaultTextColor{40 / 255.f, 40 / 255.f, 38 / 255.f};
    static constexpr Color OrangeTextColor{254 / 255.f, 172 / 255.f, 28 / 255.f};
    static constexpr Color StatusUpTextColor{224 / 255.f, 30 / 255.f, 141 / 255.f};
    static constexpr Color StatusDownTextColor{28 / 255.f, 105 / 255.f, 218 / 255.f};

    static TextManager& instance();  // starts to load at the first call

    // --- the table ---
    void Init(LANGUAGE lang);
    LANGUAGE GetUseLangage() const { return uselang; }
    void ReloadLocalizeText();
    bool isLocalizeFileLoaded() const { return isLoaded; }
    void SetTable(std::string_view file);  // what a load ends with

    bool isGet(const std::string& key) const {
        return isLoaded && !key.empty() && sDictionary.contains(key);
    }
    // An unknown id is an error of whoever asks: it is logged, and the id itself is shown. Empty
    // while the table is loading.
    std::string Get(const std::string& key) const;
    // Empty for an unknown id.
    std::string GetConbineText(const std::string& key,
                               const std::vector<TextValue>& words) const override;
    // With words of its own for where the table has none.
    std::string getOr(const std::string& key, const std::string& orElse,
                      const std::vector<TextValue>& words = {}) const {
        return formatText(isGet(key) ? Get(key) : orElse, words);
    }
    std::string LoadRuleTextFilePath() const;
    // What a layout means by a text attribute: the text of an id, or, for anything else, itself.
    static std::string forLayout(const std::string& written);

    // --- numbers ---
    static std::string longToStringComma(int64_t num) { return withCommas(num); }
    static std::string longToStringCommaWithPlusMinus(int64_t num);
    std::string longToStringRoundInUnits(int64_t num) const;

    // --- colours, as marks inside a text ---
    static std::string TagAttach_NameColorByRarity(const std::string& basestr, int rarity);
    static std::string TagAttach_NameColor(const std::string& basestr, int color);
    static std::string getItemRarityText(int rarity);
    static std::string getItemJuwelLevelText(int lv);
    static std::string getHomeLevelText(int level);

    // --- counts, levels and labels ---
    std::string getItemCountText(int count) const { return format("ITEMCOUNT_V", {count}); }
    static std::string getItemCountWithMaxText(int count, int max);
    std::string GetItemName_CountAdd(const std::string& name, int count) const;
    std::string getItemRankText(int rank) const { return format("MAYOR_RANK_V", {rank}); }
    static std::string getLevelWithTitle(int level) { return "Lv." + std::to_string(level); }
    std::string getVipLevelText(int vip) const { return GetConbineText("VIP_LEVEL_V", {vip}); }
    std::string getEquipAvailableRankText(int rank) const;
    std::string GetRealMoneyPriceText(int price) const { return GetConbineText("YEN_V", {price}); }
    std::string GetAwakeStageText(int awaken) const;
    static std::string GetAutoSellButtonName(int num);
    static std::string getLoginBonusDayText(int pos);
    static std::string getRaidBossHPText(int64_t current, int64_t max);
    static std::string getRaidBossJoinCount(int64_t current, int64_t max);
    static std::string getTextNewFunctionReleaseNames();

    // --- names by code; empty for a code that has none ---
    std::string getEquipMainCategoryName(int main) const;
    std::string getEquipSubCategoryName(int sub) const;
    std::string getEquipCategoryNameText(int main, int sub) const;
    std::string getStatusNameText(int id) const;  // an EQUIP_STATUS_ID
    std::string GetEquipUpStatusText(int index, int64_t value) const;
    std::string getGvgLeagueNameText(int type) const;  // a GVG_LEAGUE_TYPE
    std::string getRaidBossShareAreaText(int areatype) const;
    std::string getRaidBossAssistWithText(int assist_with) const;
    std::string getStoryLockMessageByLockStatus(int locktype, const std::string& lockvalue) const;

    // --- dates, in the device's time zone, and durations ---
    static std::string getTimeStampText(int64_t timestamp);
    static std::string getTimeStampText_Day(int64_t timestamp);
    static std::string getTimeStampTextForChat(int64_t timestamp);  // milliseconds
    std::string GetPresentBoxReceiveLimit(int64_t timestamp) const;
    static std::string getTimeMinSecText(int64_t srctime);
    static std::string getRaidBossRemainTime(int64_t ticktime);  // of 100 nanoseconds
    static std::string getTextPassBattleTimeBySec(int sec);
    static std::string getTextPassBattleAverageTime(int sec);
    std::string GetHomeBannerHurryText(std::chrono::milliseconds left) const;
    // From a day number of a spreadsheet, "45000" or "45000.5".
    std::string GetVessamorBirthdayText(const std::string& age) const;
    std::string GetVessamorTextHeightWeightText(const std::string& height,
                                                const std::string& weight) const;
    static std::string getTextLoadingProgress(int currentKB, int maxKB);

    // --- what was received: lists of `anyreward`, a record of a higher floor ---
    template <class Reward>
    std::string GetItemOneReceiveText(const std::vector<Reward>& items, bool isToPresentbox) const {
        return oneReceiveText(itemLines(items), isToPresentbox);
    }
    template <class Reward>
    std::string GetItemIkkatuReceiveText(const std::vector<Reward>& items,
                                         bool isToPresentbox) const {
        return ikkatuReceiveText(itemLines(items), isToPresentbox);
    }

private:
    template <class Reward>
    std::vector<std::string> itemLines(const std::vector<Reward>& items) const {
        std::vector<std::string> lines;
        for (const Reward& item : items) lines.push_back(itemLine(item.item_id, item.num));
        return lines;
    }
    std::string itemLine(int itemId, int num) const;
    static std::string oneReceiveText(const std::vector<std::string>& items, bool isToPresentbox);
    static std::string ikkatuReceiveText(const std::vector<std::string>& items,
                                         bool isToPresentbox);
    Routine<> load(std::string path);
    std::string format(const std::string& key, const std::vector<TextValue>& values) const {
        return formatText(Get(key), values);
    }

    LANGUAGE uselang = JAPANESE;
    std::unordered_map<std::string, std::string> sDictionary;
    bool isLoaded = false;
    Bag LoadTextDataDisposable;  // the load under way
};

}  // namespace game
