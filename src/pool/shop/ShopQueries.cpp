/*
 * Works out what the shops can show now by joining master rows with the player's purchase counts,
 * the clock and, where asked, the platform's store. Both lists for real money go through
 * findForMoney, which filters the rows and fills the common part before each list adds its own
 * fields. Purchase counts come from one table keyed by shop and product, so a caller has to pass
 * the shop id that fits its kind of product. The methods only read the pool, and some results
 * point into master data instead of copying it.
 */
#include "pool/shop/ShopQueries.h"

#include <algorithm>
#include <map>

#include "pool/core/Neighbours.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/PlayerRecords.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using Category = shop_category_DEF;

// How often the player has bought each product, by the shop's id and the product's.
struct Purchases : std::map<std::pair<int32_t, int32_t>, int32_t> {
    // Shop states under another uid are skipped. If a shop and product pair turns up twice, the
    // first count stays, because try_emplace doesn't overwrite.
    explicit Purchases(const PoolCore& pool) {
        for (const auto& shop : pool.pooled(&data::responsebody::shopstates)) {
            if (shop->uid != pool.player().uid) continue;
            for (const data::shop_buy_counts& product : shop->anydata.counts) {
                try_emplace({shop->shopstate_id, product.id}, product.n);
            }
        }
    }
};

// The static empty reply lets callers hold a reference and loop over its lists even before the
// server has sent a shop.
const data::responses_shop& shopOf(const PoolCore& pool) {
    static const data::responses_shop none;
    const auto& shop = pool.getPoolResult().shop;
    return shop ? *shop : none;
}

bool isInStore(const data::SD_Shop_product& row) {
    return Connected<StoreOffer>::get().IsValidProductId(row.shop_google_id);
}

// The only product of its category; null when there is none, or the store doesn't offer it.
const data::SD_Shop_product* findInStore(const PoolCore& pool, int32_t category) {
    const auto* row =
        pool.masterRow<&data::SD_root::shop_product, &data::SD_Shop_product::category_id>(category);
    return row && isInStore(*row) ? row : nullptr;
}

// The fields are filled by position, so this order must follow data_ItemShopProductData. Only the
// first content of the product is described.
ShopQueries::data_ItemShopProductData describeItem(const data::SD_Shop_product& row) {
    const data::SD_Shop_product_product& content = valueAt(row.product, 0);
    return {row.ID,      row.item_name,   row.cost_type,   row.price,
            row.sort_id, content.item_id, content.item_num};
}

}  // namespace

// --- what the player has bought ---

int32_t ShopQueries::getShopProductBuyCount(int32_t productId, int32_t shopStateId) const {
    const auto& purchases = derived<Purchases>();
    // Shop first, then product, as in the constructor of Purchases. Both are plain integers, so a
    // swapped pair would still compile and find the wrong count.
    auto found = purchases.find({shopStateId, productId});
    return found == purchases.end() ? 0 : found->second;
}

int32_t ShopQueries::getItemPackRemainingBuyCount(int32_t productId) const {
    const data::SD_Shop_product* row = all().getSDShopProduct(productId);
    // An unknown product counts as sold out.
    if (!row) return 0;
    // Subtracted in 64 bits and then clamped: a limit of 3 with 5 bought gives -2, which becomes
    // 0. A limit of 0 gives 0 as well, so callers with unlimited products must look at the limit
    // themselves.
    return std::max(0, saturated(int64_t{row->buy_limit} -
                                 getShopProductBuyCount(productId, SHOP_STATE_ID_ITEM)));
}

// --- for real money ---

std::vector<ShopQueries::data_ChargeProductData> ShopQueries::getChargeProducts(
    SaleMode mode, bool checkStore) const {
    std::vector<data_ChargeProductData> products;
    // The returned reference points into `products` and holds only until the next call of add,
    // which may move the elements.
    auto add = [&](const ProductForMoney& product, int32_t type) -> data_ChargeProductData& {
        return products.emplace_back(data_ChargeProductData{.mId = product.mId,
                                                            .mProductType = type,
                                                            .mSort = product.mSort,
                                                            .mProductId = product.mProductId,
                                                            .mProductName = product.mProductName});
    };
    for (const auto& prisms : getPrismChargeProducts(mode, checkStore)) {
        add(prisms, Category::CHARGE).mPrismChargeData = prisms;
    }
    for (const auto& pack : getPackItemShopProducts(mode, checkStore)) {
        // The type stays LIMITED in Sale mode too, although those rows come from another category.
        data_ChargeProductData& product = add(pack, Category::LIMITED);
        product.mItemPackData = pack;
        // This happens in Normal mode only, as findForMoney has already left out sale products
        // that are used up.
        if (pack.mStockNum < 1) product.mState = SOLD_OUT;
    }
    return products;
}

int32_t ShopQueries::CheckChargeProductsCount(SaleMode mode) const {
    // Counts without asking the store, so sold-out packs and products the store doesn't offer are
    // included.
    return static_cast<int32_t>(getChargeProducts(mode, false).size());
}

std::vector<ShopQueries::data_PrismChargeProductData> ShopQueries::getPrismChargeProducts(
    SaleMode mode, bool checkStore) const {
    std::vector<data_PrismChargeProductData> products;
    for (const ProductForMoney& product : findForMoney(Category::CHARGE, mode, checkStore)) {
        products.push_back({product, TextManager::instance().Get("OSUSUME")});
    }
    return products;
}

std::vector<ShopQueries::data_ItemPackShopProductData> ShopQueries::getPackItemShopProducts(
    SaleMode mode, bool checkStore) const {
    std::vector<data_ItemPackShopProductData> packs;
    for (const ProductForMoney& product : findForMoney(Category::LIMITED, mode, checkStore)) {
        data_ItemPackShopProductData& pack = packs.emplace_back(product);
        pack.mCurrencyId = shop_cost_type_DEF::MONEY;
        pack.mStockNum = getItemPackRemainingBuyCount(pack.mId);
        // The end of the current day, even if the row's own period runs longer.
        pack.mEndTime = getPackItemSellEndTimeNum();
    }
    return packs;
}

int64_t ShopQueries::getPackItemSellEndTimeNum() const {
    return getNextDayStart();
}

std::vector<ShopQueries::ProductForMoney> ShopQueries::findForMoney(int32_t type, SaleMode mode,
                                                                    bool checkStore) const {
    bool isSale = mode == SaleMode::Sale, isPack = type == Category::LIMITED;
    // Callers ask for CHARGE or LIMITED, and Sale mode swaps in the matching one-time category:
    // LIMITED becomes ONCELIMITED, CHARGE becomes ONCECHARGE.
    int32_t category = !isSale ? type : isPack ? Category::ONCELIMITED : Category::ONCECHARGE;
    std::vector<ProductForMoney> products;
    for (const data::SD_Shop_product& row : getSDPoolAll().shop_product) {
        // The period matters only for packs, and the purchase limit only in Sale mode. A pack used
        // up in Normal mode therefore stays in the list, to be shown as sold out.
        if (row.category_id != category || row.cost_type != shop_cost_type_DEF::MONEY ||
            (isPack && !isNowBetween(row.begin, row.end)) || (checkStore && !isInStore(row)) ||
            (isSale && getItemPackRemainingBuyCount(row.ID) < 1)) {
            continue;
        }
        ProductForMoney& product = products.emplace_back();
        product.mId = row.ID;
        product.mSort = row.sort_id;
        product.mProductId = row.shop_google_id;
        product.mProductName = row.item_name;
        product.mProductPrice = TextManager::instance().GetRealMoneyPriceText(row.price);
        describeContents(product, row);
    }
    return products;
}

// Opens bundles one level deep. Two of a bundle with 100 paid and 20 free give paid 200, free 40
// and one entry with the bundle's id and the number 240.
void ShopQueries::describeContents(ProductForMoney& product,
                                   const data::SD_Shop_product& row) const {
    int64_t paid = 0, free = 0;  // premium currency in bundles
    for (const data::SD_Shop_product_product& content : row.product) {
        const data::SD_Item* item =
            content.item_id == 0 ? nullptr : all().getSDItemData(content.item_id);
        // Empty slots, with id 0, and unknown items are skipped before either list grows, so
        // mItemIds and mItemNums keep matching by index.
        if (!item) continue;
        int64_t count = content.item_num;
        if (item->usage == item_usage_DEF::NESTED) {
            // A bundle is counted by what is inside it, so its own number only multiplies the
            // parts.
            count = 0;
            for (const data::SD_Item_nested& nested : item->nested) {
                // Widened before multiplying, so the product can't overflow; each part is then
                // capped to 32 bits, and the sum is capped again when stored.
                int64_t num = saturated(int64_t{nested.num} * content.item_num);
                count += num;
                if (nested.item_type == item_type_DEF::PRISMPAY) paid += num;
                if (nested.item_type == item_type_DEF::PRISMFREE) free += num;
            }
        }
        product.mItemIds.push_back(content.item_id);
        product.mItemNums.push_back(saturated(count));
    }
    // Without premium currency from a bundle the detail text stays empty.
    if (paid + free > 0) {
        product.mProductDetail = TextManager::instance().GetConbineText(
            "CHARGE_PRODUCT_BREAKDOWN_V", {withCommas(paid), withCommas(free)});
    }
}

// --- for anything else ---

std::vector<ShopQueries::data_OneItemShopProductData> ShopQueries::getOneItemShopProducts() const {
    std::vector<data_OneItemShopProductData> products;
    for (int32_t id : shopOf(*this).bazaar_ids) {
        const data::SD_Shop_product* row = all().getSDShopProduct(id);
        // A limit below 1 means unlimited. Without this test such a product would vanish, because
        // its remaining count is 0. With a limit of 3, it goes after the third purchase.
        bool isLimited = row && row->buy_limit >= 1;
        if (row && !(isLimited && getItemPackRemainingBuyCount(id) == 0)) {
            products.push_back(describeItem(*row));
        }
    }
    return products;
}

std::optional<data::gacha_consume_t> ShopQueries::getDataForReloadProducts() const {
    const auto& prices = shopOf(*this).bazaar_reload;
    // The first price marked as possible wins, so the server's order is the order of preference.
    // It is returned as a copy.
    auto possible = std::ranges::find(prices, 1, &data::gacha_consume_t::can);
    return possible == prices.end() ? std::nullopt : std::optional(*possible);
}

std::vector<ShopQueries::data_JewelShopProductData> ShopQueries::getJewelShopProducts() const {
    std::vector<data_JewelShopProductData> products;
    for (const data::SD_Shop_product& row : getSDPoolAll().shop_product) {
        // Purchase limits play no part in this list.
        if (row.category_id == Category::JEWEL && isNowBetween(row.begin, row.end)) {
            products.push_back(describeItem(row));
        }
    }
    return products;
}

// --- the investment plan ---

std::optional<ShopQueries::data_ToushiProductData> ShopQueries::getToushiProductData() const {
    // Empty as well when the store doesn't offer the product, and then the rewards aren't looked
    // at.
    const data::SD_Shop_product* row = findInStore(*this, Category::EXPANSION);
    if (!row) return std::nullopt;
    data_ToushiProductData plan{.mId = row->ID,
                                .mName = row->item_name,
                                .mPrice = row->price,
                                .mCurrencyId = row->cost_type,
                                .mProductId = row->shop_google_id};
    for (const data_ToushiRewardData& reward : getToushiRewards()) {
        // Overwritten each time, so the last row decides; this relies on master data listing the
        // goals in rising order. Goals 10, 20, 30 paying 100, 200, 300 give rank 30 and a total of
        // 600.
        plan.mMaxRank = reward.mConditionsRank;
        plan.mTotalCrystal += reward.mNum;
    }
    return plan;
}

std::vector<ShopQueries::data_ToushiRewardData> ShopQueries::getToushiRewards() const {
    std::vector<data_ToushiRewardData> rewards;
    for (const data::SD_Levelpresent& row : getSDPoolAll().levelpresent) {
        const data::SD_Levelpresent_reward& reward = valueAt(row.reward, 0);
        // Reaching the goal exactly is enough: at level 20 a goal of 20 is achieved. This looks at
        // the level alone, not at whether the plan was bought.
        rewards.push_back(
            {row.ID, row.goal, reward.item_id, reward.num, row.goal <= all().getPlayerLevel()});
    }
    return rewards;
}

bool ShopQueries::isBoughtToushiProduct() const {
    const data::SD_Shop_product* row = findInStore(*this, Category::EXPANSION);
    // False also while the store doesn't offer the plan, since the row is then not found.
    return row && getShopProductBuyCount(row->ID, SHOP_STATE_ID_ITEM) > 0;
}

// --- the pack for thirty days ---

std::optional<ShopQueries::data_ThirtyDaysPackData> ShopQueries::getThirtyDaysPackSDProductData()
    const {
    const data::SD_Shop_product* row = findInStore(*this, Category::MONTHLY);
    if (!row) return std::nullopt;
    // Filled by position, in the order of the struct's fields.
    return data_ThirtyDaysPackData{row->ID, row->item_name, row->price, row->shop_google_id};
}

const data::SD_Flagitem* ShopQueries::getThirtyDaysPackMonthlyRewardData() const {
    return masterRow<&data::SD_root::flagitem, &data::SD_Flagitem::key>("monthly_gift");
}

int64_t ShopQueries::getThirtyPackBuyableNextDate() const {
    // The player's flag holds a Unix time, not a yes or no.
    return player().flags._t.monthly_gift;
}

bool ShopQueries::isBoughtThirtyDaysPack() const {
    // At the very second of that date the pack counts as buyable again. A flag of 0 is always in
    // the past, so it reads as not bought.
    return getNowUnixTime() < getThirtyPackBuyableNextDate();
}

// --- for materials ---

std::vector<ShopQueries::data_MaterialExchangeShopProductData>
ShopQueries::getMaterialExchangeShopProducts(int32_t tab) const {
    std::vector<data_MaterialExchangeShopProductData> products;
    for (const data::SD_Material_exchange& row : getSDPoolAll().material_exchange) {
        if (row.tab != tab || !isNowBetween(row.begin, row.end)) continue;
        if (tab == material_exchange_tab_DEF::HEART) {  // only for characters who are there
            const data::SD_Item* item = all().getSDItemData(valueAt(row.product, 0).item_id);
            // The heart item names its character in agent_for. An exchange whose item is unknown
            // can't be matched to anyone and is hidden.
            if (!item || !isReleasedVessamor(item->agent_for)) continue;
        }
        int32_t exchanges = getShopProductBuyCount(row.ID, SHOP_STATE_ID_MATERIAL);
        // Step and remaining count come from the same purchase count and so describe the same
        // step. The pointers lead into master data, so the result must not outlive it.
        products.push_back(
            {&row, getMaterialExchangeXRate(row, exchanges), getRemainingExchangeCount(row.ID)});
    }
    return products;
}

int32_t ShopQueries::getRemainingExchangeCount(int32_t exchangeId) const {
    const auto* row = masterRow<&data::SD_root::material_exchange>(exchangeId);
    if (!row) return 0;
    // Starts below zero by what was used and adds steps until something is left. With steps of 5
    // and 10, 7 exchanges give -7, -2, 8, so 8 remain in the second step; after exactly 5 the full
    // 10 remain.
    int64_t left = -int64_t{getShopProductBuyCount(exchangeId, SHOP_STATE_ID_MATERIAL)};
    for (const data::SD_Material_exchange_xrate& step : row->xrate) {
        left += step.nums;
        if (left > 0) return saturated(left);
    }
    return 0;
}

// With steps of 5 and 10, 7 exchanges leave 2 after the first step and land in the second. Exactly
// 15 leave 10, which the last step still accepts; 16 go beyond it and give null, as does a row
// without steps.
const data::SD_Material_exchange_xrate* ShopQueries::getMaterialExchangeXRate(
    const data::SD_Material_exchange& row, int64_t exchanges) {
    for (const data::SD_Material_exchange_xrate& step : row.xrate) {
        // Compares addresses, so the loop must go by reference; a copied step would never be the
        // last.
        bool isLast = &step == &row.xrate.back();
        if (exchanges < step.nums || (isLast && exchanges == step.nums)) return &step;
        exchanges -= step.nums;
    }
    return nullptr;
}

bool ShopQueries::isReleasedVessamor(int32_t dataId) const {
    return all().getAgentrecData(dataId) != nullptr;
}

int32_t ShopQueries::getNameChangePrice() const {
    constexpr int32_t kNameChange = 21;
    const data::SD_Shop_product* row = all().getSDShopProduct(kNameChange);
    // A missing row gives 0, which a caller can't tell from a price of 0.
    return row ? row->price : 0;
}

}  // namespace game
