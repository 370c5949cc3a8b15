/*
 * Works out, from a gacha's title and the player's pool, what a page can show: which cost a button
 * uses, how large its discount is, which note on the guarantee applies and how many pieces a girl
 * still lacks. Nothing is stored here, so the answers follow the state of the title and the pool
 * at the time of the call. chooseCost relies on canPay, and offersFreeDraw on canBeDrawn.
 */
#include "shop/gacha/GachaOffer.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "base/formats/ExtensionString.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using Cost = data::gacha_consume_t;

bool isFree(const Cost& cost) {
    return cost.item_id == GachaSource::Free;
}

// A free cost with can at 0 is passed over here, yet isFree still finds it, so guaranteeNote can
// word a line for a free draw that isn't to be had now.
bool isFreeNow(const Cost& cost) {
    return isFree(cost) && cost.can > 0;
}

bool hasCost(const data::response_gacha_title& title, bool (*isMeant)(const Cost&)) {
    return std::ranges::any_of(title.consume1, isMeant) ||
           std::ranges::any_of(title.consume10, isMeant);
}

std::string smallLine(const std::string& words) {
    return "\n<size=30>" + words + "</size>";
}

}  // namespace

bool canBeDrawn(const data::response_gacha_title& title) {
    using enum GACHA_CATEGORY;
    const GACHA_CATEGORY type = categoryOf(title);
    return type == UNIT || type == EQUIP || type == STEPUP;
}

bool offersFreeDraw(const data::response_gacha_title& title) {
    return canBeDrawn(title) && hasCost(title, isFreeNow);
}

// Picture 12 of kind 2000 gives "Gacha/view/0012/24_0012_2000"; an id below 1 gives an empty path.
std::string gachaPicture(int32_t imageTitle, int kind) {
    if (imageTitle < 1) return "";
    const std::string number = TextValue(imageTitle).in("D4");
    return AppDefine::getResourceImageByImage(
        text("Gacha/view/", number, "/24_", number, "_", kind));
}

// Gems are counted by getRealMoneyCoin, other costs as held items. Holding enough isn't
// sufficient: can must be above 0 as well.
bool canPay(const Cost& cost) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const int64_t held = cost.item_id == GachaSource::Gem ? pool.getRealMoneyCoin()
                                                          : pool.getItemHaveNum(cost.item_id);
    return cost.can > 0 && held >= cost.num;
}

// The order of the steps is the order of preference. The result points into costs, so it is valid
// only as long as that vector lives and isn't resized.
Cost* chooseCost(std::vector<Cost>& costs) {
    auto first = [&](auto isMeant) -> Cost* {
        auto found = std::ranges::find_if(costs, isMeant);
        return found == costs.end() ? nullptr : &*found;
    };
    auto inItem = [&](int32_t item) {
        return first([item](const Cost& cost) { return cost.item_id == item; });
    };
    if (Cost* free = first(isFreeNow)) return free;
    Cost *normal = inItem(GachaSource::NormalTicket), *equip = inItem(GachaSource::EquipTicket);
    for (Cost* tickets : {normal, equip}) {
        if (tickets && canPay(*tickets)) return tickets;
    }
    // Gems are taken without asking canPay, so the button still shows its price to a player who is
    // short of them. The steps below run just when there is no gem cost.
    if (Cost* prisms = inItem(GachaSource::Gem)) return prisms;
    Cost* other = first([](const Cost& cost) {
        return !isFree(cost) && cost.item_id != GachaSource::NormalTicket &&
               cost.item_id != GachaSource::EquipTicket;
    });
    if (other && canPay(*other)) return other;
    // Nothing can be paid, so the first of these with a price of at least 1 is shown anyway.
    for (Cost* lacking : {normal, equip, other}) {
        if (lacking && lacking->num >= 1) return lacking;
    }
    return nullptr;
}

// A price of 1500 against a list price of 2000 is a share of 75, so 25 percent off. The share is
// rounded down: 1990 of 2000 gives 99, and 1 percent off. Shares outside 1 to 99 count as no
// discount.
int discountOf(const Cost& cost, int32_t listPrice) {
    if (cost.item_id != GachaSource::Gem || listPrice < 1) return 0;
    const int64_t share = int64_t{cost.num} * 100 / listPrice;
    return share >= 1 && share <= 99 ? 100 - static_cast<int>(share) : 0;
}

// The key is a text id followed by its words, parted by "-". Two of the words are placeholders
// filled in from the title and the record; the others go into the text as they are.
std::optional<std::string> guaranteeNote(const data::response_gacha_title& title,
                                         const data::gacharec* record, bool hasFreeDraw) {
    const TextManager& texts = TextManager::instance();
    const auto parts = ExtensionString::ToListWithSeparator(title.gra.sp_comment_key, "-");
    if (parts.empty() || !texts.isGet(parts[0])) return std::nullopt;
    std::vector<TextValue> words;
    for (const std::string& part : std::span(parts).subspan(1)) {
        if (part == "sp_remain") {
            if (title.sp_count < 1) return std::nullopt;
            // With sp_count 10 and 23 draws, 10 - 3 = 7 remain; at 20 draws, or without a record,
            // it is the full 10.
            words.emplace_back(int64_t{title.sp_count} -
                               (record ? record->num : 0) % title.sp_count);
        } else if (part == "main_drop_name") {
            const auto* item = DataPoolManager::GetInstance().getSDItemData(title.gra.main_drop_id);
            words.emplace_back(item ? item->name : "");
        } else {
            words.emplace_back(part);
        }
    }
    const std::string note = texts.GetConbineText(parts[0], words);
    const std::string freeLine =
        hasCost(title, isFree)
            ? texts.GetConbineText(hasFreeDraw ? "GACHA_SCREEN_000" : "GACHA_SCREEN_001", {})
            : "";
    // The first holds for a number of tries only; the second is there for the free draw alone.
    const bool isForFirstTries = parts[0] == "GACHA_WARRANTY_003";
    if (!isForFirstTries && parts[0] != "GACHA_WARRANTY_004") {
        return freeLine.empty() ? note : note + smallLine(freeLine);
    }
    // parts[3] is read below as the number of tries, so the key must have at least four parts.
    if (!record || (isForFirstTries && parts.size() < 4)) return std::nullopt;
    // With "10" in parts[3] and 4 tries made, 6 are left. At 0 or less the note gives way to the
    // free line, which may be empty; the caller hides the box then.
    const int64_t left = isForFirstTries ? int64_t{toNumber(parts[3])} - record->try_num : 0;
    return left >= 1 ? note + smallLine(texts.GetConbineText("GACHA_SCREEN_027", {left}))
                     : freeLine;
}

// Picks a text and a number by the girl's state: the pieces lacking while she isn't owned or can
// still rise, the pieces held once she is at the last stage.
std::optional<PieceCounter> pieceCounterOf(int32_t heart) {
    constexpr int kLastStage = 4, kUnknown = 999;
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const data::SD_Item* item = pool.getSDItemData(heart);
    if (!item) return std::nullopt;
    const int64_t held = pool.getItemHaveNum(heart);
    // Needing 30 and holding 12 leaves 18; a surplus counts as 0.
    const int64_t lacking = std::max<int64_t>(0, pool.GetAgentNextPieceNum(item->agent_for) - held);
    const auto& owned = pool.getAgentrecData(item->agent_for);
    if (!owned) return {{"GACHA_PIECE_COUNT_NULL", lacking}};
    if (owned->awaken >= kLastStage) return {{"GACHA_PIECE_COUNT_4", held}};
    const data::SD_Agent* girl = pool.getSDAgentData(item->agent_for);
    // With four entries in awaken_piece_num, a girl at stage 2 has a next one (3 < 4); at stage 3
    // she has none, and kUnknown is shown.
    const bool hasNext = girl && owned->awaken + 1 < std::ssize(girl->awaken_piece_num);
    return {{text("GACHA_PIECE_COUNT_", owned->awaken), hasNext ? lacking : kUnknown}};
}

}  // namespace game
