/*
 * Makes up the answers declared in the header, so that screens have something to show. Most are
 * computed from the id that is passed in, so the same id looks the same each time, while others
 * are drawn at random and differ from call to call. A few mix in real data through the pool: a
 * character's name, whether the player has her, and the level limit.
 */
#include "pool/samples/SampleQueries.h"

#include <algorithm>

#include "base/formats/TextFormat.h"
#include "base/helpers/Random.h"
#include "engine/core/Log.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"

namespace game {
namespace {

// Shifts the draw to run from 1 to most, both included, so a sample amount is never 0.
int32_t upTo(int most) {
    return 1 + randomBelow(most);
}

// Only the last two digits of the id count: 10003 gives "04".
std::string pictureOf(int32_t dataId) {
    return text("0", dataId % 100 + 1);
}

}  // namespace

std::vector<std::string> SampleQueries::getNewFunctionReleaseNames() {
    std::vector<std::string> names;
    // The count is drawn once, before the loop; drawing it in the condition would change the limit
    // at each step.
    for (int n = 1, count = upTo(4); n <= count; ++n) names.push_back(text("新規機能開放名", n));
    return names;
}

// --- characters ---

dataDummy_SkillData SampleQueries::getSkillData(int32_t skillId) {
    std::string name = text("スキル名(skillId:", skillId, ")");
    // Skill 3 costs 30, has 2 as its release condition and "03" as its picture. Cost and condition
    // are computed in 64 bits, so extreme ids don't overflow.
    return {.skillId = skillId,
            .Name = name,
            .Description = "スキルの効用を表記。できるだけ数値を出す\nテキストは２～３行を想定\n" +
                           name + "の効果を記載する",
            .cost = saturated(int64_t{skillId} * 10),
            .releaseConditions = saturated(int64_t{skillId} - 1),
            .graID = TextValue(skillId).in("D2")};
}

dataDummy_VessamorSpecialStatusData SampleQueries::getVessamorSpecialStatusData(
    const std::string& statusId) {
    std::string name = "特殊ステータス" + statusId;
    return {statusId, name, name + "の説明文がここに入ります", "icon" + statusId};
}

dataDummy_VessamorDetailData SampleQueries::getVessamorDetailData(int32_t charaId) const {
    std::string name = all().getVessamorName(charaId);
    // The last two digits vary the figures below: character 10003 gets age 22, height 154 and
    // bodyWeight 5000.
    int32_t number = charaId % 100;
    dataDummy_VessamorDetailData detail{
        .name = name,
        .introduction =
            "紹介文がここに入ります。\n街での暮らしや好きなものを\n三行ほどで紹介します。",
        .maxAwakeCount = 3,
        .growthRate = 1.5f,
        .graID = pictureOf(charaId),
        .illustrator = "絵師（" + name + "）",
        .voiceActor = "声優（" + name + "）",
        .age = number + 19,
        .height = number + 151,
        .bodyWeight = number * 100 + 4700,
    };
    // Only a character the player has gets these fields. For others the defaults remain: no agent
    // id, not awakened, and -1 for each skill.
    if (const auto& agent = all().getAgentrecData(charaId)) {
        detail.agentId = agent->agent_id;
        detail.awakeCount = 3;
        detail.isHave = true;
        detail.isFavorite = agent->agent_id == all().getFavoriteVessamorID();
        detail.skillIds = {1, 2, 3, 4};
    }
    return detail;
}

DataDummy_VessamorAwakeStatusData SampleQueries::getVessamorAwakeStatusData(int32_t dataId,
                                                                            int32_t awake) const {
    return {dataId, all().getVessamorName(dataId), pictureOf(dataId), all().getVessamorLevelLimit(),
            awake};
}

// --- the camp ---

std::vector<dataDummy_CharaIcon> SampleQueries::getRoomCharaIconList() {
    // Statuses for the first six icons; valueAt() answers for the places after them.
    const std::vector<int32_t> statuses{2, 1, 1, 0, 0, 3};
    std::vector<dataDummy_CharaIcon> icons;
    for (int i = 0; i < 30; ++i) {
        icons.push_back({.CharaID = text(i),
                         .Status = valueAt(statuses, i),
                         .Pickup = i == 0 || i == 3 || i == 9,
                         .Getted = i <= 6});
    }
    return icons;
}

std::optional<dataDummy_CharaIcon> SampleQueries::getRoomCharaIcon(const std::string& charaId) {
    auto icons = getRoomCharaIconList();
    auto found = std::ranges::find(icons, charaId, &dataDummy_CharaIcon::CharaID);
    // The icon is copied out, since the list it was found in ends with this call. An id outside
    // "0" to "29" gives nullopt.
    return found == icons.end() ? std::nullopt : std::optional(*found);
}

int32_t SampleQueries::getRoomHenseiCountNow() {
    return static_cast<int32_t>(std::ranges::count_if(getRoomCharaIconList(), [](const auto& icon) {
        return icon.Status == 1 || icon.Status == 2;
    }));
}

dataDummy_CharaInfo SampleQueries::getRoomCharaData(const std::string& charaId) {
    // The values follow the order of the struct's members. The lower attack is at most 499 and the
    // upper at least 501, so the range is never reversed.
    return {charaId,   "ユラベニ名" + charaId, upTo(99999), upTo(9999),
            upTo(499), 500 + upTo(499),        upTo(99)};
}

dataDummy_EquipInfo SampleQueries::getRoomEquipData() {
    // The braces leave all nine slots without an item; only the totals are drawn.
    return {{}, upTo(99999), upTo(99999), upTo(99999), upTo(99999)};
}

// --- raids, shops and guilds ---

std::vector<std::shared_ptr<data::itemrec>> SampleQueries::getRaidResultGetItemAll() {
    std::vector<std::shared_ptr<data::itemrec>> items;
    for (int i = 0, count = upTo(98); i < count; ++i) {
        // The ids rise with the index: the third item has "2" as its first field and "40003" as
        // its second. Amounts run from 1 to 998.
        items.push_back(
            std::make_shared<data::itemrec>(data::itemrec{text(i), text(40001 + i), upTo(998), i}));
    }
    return items;
}

int64_t SampleQueries::inDays(int days) const {
    // A day is 24 hours from now, not the next midnight.
    return std::chrono::system_clock::to_time_t(deviceClock() + std::chrono::days(days));
}

std::vector<dataDummy_ShopStallholderItemData> SampleQueries::getShopStallholderItemDataList() {
    std::vector<dataDummy_ShopStallholderItemData> items;
    for (int32_t id = 1; id <= 10; ++id) {
        // Cycles through 1, 2, 3 and serves as both picture and price item. Item 5 gets kind 2, so
        // it is sold 15 at a time for 105 of item 2.
        int32_t kind = (id - 1) % 3 + 1;
        items.push_back({id, "露天商商品" + TextValue(id).in("D2"), kind, id + 10, kind, id + 100});
    }
    return items;
}

std::string SampleQueries::getPlayerIconTextureNameByID(int32_t id) {
    // Spreads ids over five pictures: 7 gives number 3. The id must not be negative, or the number
    // leaves the range 1 to 5.
    return text("Icon/item_weapon_bg_0", id % 5 + 1);
}

}  // namespace game
