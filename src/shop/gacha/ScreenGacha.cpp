/*
 * Runs the gacha screen from the fetched titles to the draw and back. Opening fetches the titles,
 * chooses one and fills the page; a press then checks the cost, asks, sends the draw and starts
 * the performance. When she taps after it, the bonus items, the heart show and the return to the
 * page follow, each started by the end of the one before. Two fields carry the state:
 * send_lot_count bars a second draw until all results show, and mDrawn holds the reply until the
 * way back begins.
 */
#include "shop/gacha/ScreenGacha.h"

#include "base/addresses/AppDefine.h"
#include "common/dialogs/ArgumentScreenChargeParam.h"
#include "common/dialogs/StillOffered.h"
#include "meta/rewards/ArgumentDialogItemGet.h"
#include "net/Call.h"
#include "net/KeepFresh.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/ItemRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/display/FadeManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "shell/web/DialogCommonWebView.h"
#include "shop/gacha/ScreenGachaSelectInitParam.h"
#include "story/release/ArgumentScreenPerformancePieceParam.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

// Shows that the server is being waited for, as long as it lives.
struct NetworkMask {
    NetworkMask() { FadeManager::Instance().NetworkMaskEnable(true); }
    NetworkMask(const NetworkMask&) = delete;
    ~NetworkMask() {
        // At shutdown the manager may be gone before the mask, so it is asked for only if it still
        // exists.
        if (FadeManager::HasInstance()) FadeManager::Instance().NetworkMaskEnable(false);
    }
};

const GachaQueries::GachaTitles& titles() {
    return DataPoolManager::GetInstance().SortedListGachaTitle();
}

// The chosen index starts at -1 and can lie past the end once a shorter list has come, so it is
// tested before a title is read.
bool isTitle(int index) {
    return index >= 0 && index < std::ssize(titles());
}

bool isHeart(const data::anyreward& reward) {
    const data::SD_Item* item = DataPoolManager::GetInstance().getSDItemData(reward.item_id);
    // An item that the master data doesn't know counts as no heart.
    return item && item->agent_for > 0;
}

// The more hearts, the longer the suspense.
double waitAfter(const std::vector<data::anyreward>& gets) {
    // Two seconds at least and four at most: 10 hearts give 2 + 0.5 = 2.5, and from 40 hearts on
    // the limit holds.
    double time = 2;
    for (const data::anyreward& got : gets) time += isHeart(got) ? got.num * 0.05 : 0;
    return std::min(time, 4.0);
}

// The hearts of a draw, added up for each girl in the order first met.
auto tablePieceGain(const data::response_gacha& drawn) {
    std::vector<std::pair<std::string, int>> gains;
    auto add = [&](const data::anyreward& got) {
        const std::string id = text(got.item_id);
        // A plain search keeps the order of the first meeting, which a sorted map would lose.
        // Gains of 5 and later 3 for one id become a single entry of 8.
        auto known = std::ranges::find(gains, id, &decltype(gains)::value_type::first);
        int& count = (known == gains.end() ? gains.emplace_back(id, 0) : *known).second;
        // Added in 64 bits, so that the sum can't overflow before it is brought back to an int.
        count = saturated(int64_t{count} + got.num);
    };
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    for (const data::anyreward& got : *drawn.gets) {
        // A drawn heart counts only if the pool holds a record of its item; a bonus needs just a
        // number above zero.
        if (isHeart(got) && pool.pooledRecord<&data::responsebody::items>(text(got.item_id))) {
            add(got);
        }
    }
    for (const data::anyreward& bonus : drawn.omk_gets) {
        if (isHeart(bonus) && bonus.num > 0) add(bonus);
    }
    return gains;
}

}  // namespace

void ScreenGacha::Initialize() {
    objCanvasGroupPerformance->prepare();
    objCanvasGroupPerformance->page = mPage;
    // Frees the screen for another draw as soon as all results show. The reply in mDrawn stays,
    // because the steps after her tap still read it.
    objCanvasGroupPerformance->onFinished = [this] { send_lot_count = 0; };
    objCanvasGroupPerformance->onTapped = [this] { showBonusItems(); };
}

void ScreenGacha::OnEnabledScreen() {
    // The screen stays loaded, so a draw broken off by leaving would still be counted here, and
    // lotGacha would refuse every press of the new visit.
    send_lot_count = 0;
    mDrawn = nullptr;
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME, 0.9f, true);
    ResolutionManager::Instance().SetFrame(true);
    // Also when it goes with its scene.
    shown().onEnd([] {
        if (ResolutionManager::HasInstance()) ResolutionManager::Instance().SetFrame(false);
    });
    TutorialCityManager& tutorial = TutorialCityManager::Instance();
    if (tutorial.isTutorial()) tutorial.TutorialReady_Gacha();

    // List and body stay hidden until openTitles has the titles and ScreenSetting shows them.
    objPanelList->setActive(false);
    mListScriptGachaCategory->IsEnableArrow(false);
    mListScriptGachaCategory->InitializeBannerPosition();
    objPanelBody->clear();
    objPanelBody->object().setActive(false);
    objCanvasGroupPerformance->object().setActive(false);  // she may have left in its middle
    for (Label* count : {mTextGemNum, mTextNormalTicketNum, mTextEquipTicketNum})
        count->setText("");
    mImageHeaderGem->show(gachaCostIcon(GachaSource::Gem));
    mImageHeaderNormalTicket->show(gachaCostIcon(GachaSource::NormalTicket));
    mImageHeaderEquipTicket->show(gachaCostIcon(GachaSource::EquipTicket));
    bindButtons();
    const auto* wish = argument<ScreenGachaSelectInitParam>();
    // Without an argument the wish is 0, which chooseTitle takes as no wish.
    start(shown(), openTitles(wish ? wish->initGachaID : 0));
}

void ScreenGacha::bindButtons() {
    mButtonBackHome->onClick(shown(), [this] { OnBackKey(); });
    // After its draw the tutorial goes on by the menu, and what opened here would lie below it.
    auto answer = [this](CustomButton* button, std::function<void()> tap) {
        button->onClick(shown(), [tap = std::move(tap)] {
            if (!TutorialCityManager::Instance().isTutorialGachaEnd()) tap();
        });
    };
    answer(mButtonBuyGem, [this] { openCharge(); });
    answer(mButtonGachaDetail, [this] { openDetail(); });
    for (auto [button, count] :
         {std::pair(objPanelBody->mButtonGacha_x1, 1), {objPanelBody->mButtonGacha_x10, 10}}) {
        button->SetSEID(static_cast<int>(SOUND_SE_NUM::GACHATAP));
        answer(button, [this, draws = count] { start(shown(), lotGacha(draws)); });
    }
}

// For a dialog to call back: it may outlast this screen.
std::function<void()> ScreenGacha::whileShown(void (ScreenGacha::*step)()) {
    return whileThere(this, [this, step] {
        // The screen may still be loaded and yet hidden; then the step is dropped.
        if (object().isActive()) (this->*step)();
    });
}

void ScreenGacha::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

void ScreenGacha::OnDisableScreen() {
    objPanelBody->dropFigure();
}

// --- the titles ---

Routine<bool> ScreenGacha::sendGachaCurrent() {
    InputLock lock;
    Reply reply = co_await call(NetworkManager::callGachaCurrent);
    if (!reply) co_return false;
    co_await frames(1);
    // The titles are read from the pool, not from the reply itself, so the call must have ended
    // well before this.
    takeTitles(DataPoolManager::GetInstance().getPoolResult());
    co_return true;
}

void ScreenGacha::takeTitles(const data::responsebody& reply) {
    const auto& offer = reply.gacha_lot;
    // A reply without an offer empties the list. Where the old titles should stay, the caller has
    // to test for the offer first, as openTitles does for its refresh.
    DataPoolManager::GetInstance().setSortedListGachaTitle(offer ? offer->titles
                                                                 : GachaQueries::GachaTitles());
}

void ScreenGacha::showAnew(const data::responsebody& reply) {
    // Remembered before the list is replaced, because the same title may then stand elsewhere: if
    // id 7 moves from index 2 to 0, the index has to follow it. If the id is gone, the index
    // stays, and ScreenSetting corrects one that is out of range.
    const GachaPage::Title last = objPanelBody->title();
    takeTitles(reply);
    if (last) chooseTitle(last->id);
    ScreenSetting();
}

Routine<> ScreenGacha::openTitles(int32_t initGachaID) {
    {
        // The inner block ends the mask before the page is filled; in the whole routine's scope it
        // would stay up during the setup below.
        NetworkMask mask;
        if (!co_await sendGachaCurrent()) {
            // With no titles there is nothing to choose, so she goes home, except in the tutorial,
            // which keeps her here.
            if (!TutorialCityManager::Instance().isTutorial()) OnBackKey();
            co_return;
        }
    }
    DataPoolManager& pool = DataPoolManager::GetInstance();
    pool.RP_RealMoneyCoin.on(shown(), [this](int64_t prisms) {
        mTextGemNum->setText(TextManager::longToStringComma(prisms));
    });
    keepFresh(*this, NetworkManager::callGachaCurrent, [this](const Reply& reply) {
        if (reply->gacha_lot) showAnew(*reply);  // what it leaves out stays as it was
    });
    // Hearts and tickets, and a new day's mark at the prisms.
    auto shownNow = [&pool] {
        return std::pair(pool.getStockFingerprint(), pool.isMarkerChargeButton());
    };
    // Follows the pair as a whole, so a change in either the stock or the mark refreshes the
    // header and the prices.
    follow(shown(), shownNow, [this](const auto&) { onPurchase(); });
    chooseTitle(initGachaID);
    ScreenSetting();
    TutorialCityManager& tutorial = TutorialCityManager::Instance();
    // Tests and sets the flag in one step. It lives as long as the loaded screen, so a later visit
    // doesn't begin the lesson again. The lesson starts after ScreenSetting, when the page it
    // speaks of is filled.
    if (tutorial.isTutorial() && !std::exchange(TutorialStartGachaFinished, true)) {
        tutorial.TutorialStart_Gacha();
    }
}

// The one that was asked for; without a wish, one with a free draw.
void ScreenGacha::chooseTitle(int32_t initGachaID) {
    // Takes the first title that fits and tells whether there was one; without one the index is
    // left as it was.
    auto choose = [this](auto isMeant) {
        const auto found =
            std::ranges::find_if(titles(), [&](const auto& title) { return isMeant(*title); });
        if (found == titles().end()) return false;
        current_index = static_cast<int>(found - titles().begin());
        return true;
    };
    // A wished id that isn't in the list changes nothing, not even to a free draw.
    if (initGachaID != 0) {
        choose([&](const auto& title) { return title.id == initGachaID; });
    } else if (!isTitle(current_index) || !offersFreeDraw(*titles()[current_index])) {
        // Falls back step by step: a free draw, then a title that can be drawn, then the first.
        // With three titles, none free and only the last one drawable, the index ends at 2.
        current_index = 0;
        if (!choose(offersFreeDraw)) choose(canBeDrawn);
    }
}

void ScreenGacha::ScreenSetting() {
    updateResourcesData();
    objPanelList->setActive(true);
    // An empty list also ends at 0; ChangeIndex then finds no title there and clears the body.
    if (!isTitle(current_index)) current_index = 0;
    mListScriptGachaCategory->UpdateList(current_index);
    mListScriptGachaCategory->IsEnableArrow(true);
    mListScriptGachaCategory->ChangeIndex(current_index, true);
    // This also puts away the performance when the screen comes back from a draw.
    objCanvasGroupPerformance->object().setActive(false);
}

void ScreenGacha::updateResourcesData() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const std::pair<Label*, int64_t> stock[] = {
        {mTextGemNum, pool.getRealMoneyCoin()},
        {mTextNormalTicketNum, pool.getItemHaveNum(GachaSource::NormalTicket)},
        {mTextEquipTicketNum, pool.getItemHaveNum(GachaSource::EquipTicket)}};
    for (auto [label, count] : stock) label->setText(TextManager::longToStringComma(count));
    objMarkerCharge->setActive(pool.isMarkerChargeButton());
}

void ScreenGacha::openCharge() {
    ScreenManager::Instance().AddDialog(
        ScreenName::Charge, ArgumentScreenChargeParam{ShopQueries::SaleMode::Normal,
                                                      whileShown(&ScreenGacha::onPurchase)});
}

// She may have got tickets, with which the buttons pay first.
void ScreenGacha::onPurchase() {
    updateResourcesData();
    UpdateConsume();
}

void ScreenGacha::ChangeIndex(int index) {
    current_index = index;
    mButtonGachaDetail->object().setActive(isTitle(index));
    if (isTitle(index)) return objPanelBody->show(titles()[index]);
    objPanelBody->clear();
    // The tutorial still needs a price on the page, even when the server offers no titles.
    if (titles().empty() && TutorialCityManager::Instance().isTutorial()) {
        objPanelBody->showTutorialPrice();
    }
}

void ScreenGacha::UpdateConsume() {
    objPanelBody->UpdateConsume();
}

void ScreenGacha::openDetail() {
    const data::response_gacha_title& title = *objPanelBody->title();
    // The web page tells equipment from the rest by this number: an equipment title with id 7
    // leads to "gachaDetail/gacha?kind=1&id=7&os=ios".
    const int kind = categoryOf(title) == GACHA_CATEGORY::EQUIP ? 1 : 0;
    const std::string url =
        text(AppDefine::VIEW_URL(), "gachaDetail/gacha?kind=", kind, "&id=", title.id, "&os=ios");
    ScreenManager::Instance().AddDialog(ScreenName::DialogWebView,
                                        ArgumentDialogCommonWebViewParam{url, "GACHA_DETAIL"});
}

// --- a draw ---

Routine<> ScreenGacha::lotGacha(int count) {
    const GachaPage::Title title = objPanelBody->title();  // the cost is part of it
    data::gacha_consume_t* cost =
        (count == 1 ? objPanelBody->mButtonGacha_x1 : objPanelBody->mButtonGacha_x10)->consume;
    if (send_lot_count != 0 || !cost || !co_await canDraw(title, *cost)) co_return;
    // From here on the count refuses other draws, and sendLotGacha sends it as the number of
    // draws. Each way out that shows no results must set it back to 0.
    send_lot_count = count;
    // A live may spend her prisms while she is asked.
    if (!co_await confirm(title, count, *cost) || !co_await canDraw(title, *cost)) {
        send_lot_count = 0;
    } else if (co_await sendLotGacha(title->id, *cost)) {
        // The count stays set on this path: performanceLotAE reads it to choose between one and
        // ten, and onFinished clears it.
        TutorialCityManager::Instance().TutorialCheck_LotReceiveGacha(
            whileShown(&ScreenGacha::performanceLotAE));
    } else {
        send_lot_count = 0;
        // After a failed draw the held titles and stock may no longer be right, so they are
        // fetched again.
        ScreenManager::Instance().FetchAnew();
    }
}

// Title and cost come by value: the routine waits for dialogs, and its own copies last through
// that.
Routine<bool> ScreenGacha::canDraw(GachaPage::Title title, data::gacha_consume_t cost) {
    const int32_t item = cost.item_id;
    const bool isTicket = item == GachaSource::NormalTicket || item == GachaSource::EquipTicket;
    // The end itself is already too late: with an end of 1000, a draw at 999 passes and one at
    // 1000 doesn't.
    if (DataPoolManager::GetInstance().getNowUnixTime() >= title->end) {
        co_await ask("DIALOG_GACHALIMIT");
        ScreenManager::Instance().FetchAnew();
    } else if (item == GachaSource::Gem && !canPay(cost)) {
        // Even if she goes to buy, the answer is false: this draw is over, and she presses again
        // once she can pay.
        if (co_await ask("DIALOG_GACHASHORT")) openCharge();
    } else if (isTicket && !canPay(cost)) {
        co_await ask("DIALOG_GACHATICKETSHORT");
    } else {
        // A free draw comes here too, with no look at the stock.
        co_return true;
    }
    co_return false;
}

Routine<bool> ScreenGacha::confirm(GachaPage::Title title, int count, data::gacha_consume_t cost) {
    // Nothing is spent, so there is nothing to ask.
    if (cost.item_id == GachaSource::Free) co_return true;
    const TextManager& texts = TextManager::instance();
    const std::string paid = cost.item_id == GachaSource::Gem
                                 ? texts.GetConbineText("GACHA_GEM", {})
                                 : DataPoolManager::GetInstance().getSDItemDataName(cost.item_id);
    const std::string word = texts.getOr("GACHA", "Gacha");
    std::string name = title->name;
    // Adds the word only where the name lacks it: with "Gacha", "Spring" becomes "SpringGacha",
    // while "Spring Gacha" stays as it is.
    if (name.find(word) == std::string::npos) name += word;
    const std::string price = TextManager::longToStringComma(cost.num);
    if (co_await ask("DIALOG_GACHALOT", {paid, price, name, count}) != 1) co_return false;
    // The offer may have changed while the dialog stood open, so the server is asked once more
    // after her yes.
    if (co_await isStillOffered(NetworkManager::callGachaCurrent)) co_return true;
    ScreenManager::Instance().FetchAnew();
    co_return false;
}

// The cost comes by reference, unlike in the checks before, because a used free draw is written
// back into the title.
Routine<bool> ScreenGacha::sendLotGacha(int32_t gachaId, data::gacha_consume_t& cost) {
    TutorialCityManager& tutorial = TutorialCityManager::Instance();
    if (tutorial.isTutorial()) tutorial.TutorialCheck_LotGacha();
    InputLock lock;
    DataPoolManager& pool = DataPoolManager::GetInstance();
    // Cleared before the call, or an older reply left in the pool would pass for this draw's in
    // the test below.
    pool.getPoolResult().gacha_lot = nullptr;
    Reply reply = co_await call(NetworkManager::callGachaExecution, gachaId, send_lot_count,
                                cost.item_id, cost.num);
    const auto drawn = pool.getPoolResult().gacha_lot;
    // What gets into mDrawn therefore has its gets, and the later steps read them without testing.
    if (!reply || !drawn || !drawn->gets) co_return false;
    mDrawn = drawn;
    co_await frames(1);
    // Marks the free draw as used at once, so that UpdateConsume shows it before new titles have
    // been fetched.
    if (cost.item_id == GachaSource::Free) cost.can = 0;
    // The reply is already here; mask and input lock stay on through the suspense, so she can't
    // press anything meanwhile.
    NetworkMask mask;
    co_await seconds(waitAfter(*drawn->gets));
    co_return true;
}

void ScreenGacha::performanceLotAE() {
    // Nothing to show if a new visit has dropped the reply in the meantime.
    if (!mDrawn) return;
    // Stock, prices and marker are brought up to date before the performance starts, so the page
    // beneath already shows what the draw has cost.
    updateResourcesData();
    UpdateConsume();
    mListScriptGachaCategory->UpdateMarker(current_index);
    // Has to read the count now, since onFinished sets it to 0: 1 gives the single performance, 10
    // the other.
    objCanvasGroupPerformance->perform(send_lot_count < 2, *mDrawn->gets);
}

bool ScreenGacha::GetCanvasGroupPerformanceActive() const {
    return objCanvasGroupPerformance->object().isActive();
}

void ScreenGacha::CanvasGroupPerformanceEnable(bool value) {
    objCanvasGroupPerformance->object().setActive(value);
}

// --- after it ---

void ScreenGacha::showBonusItems() {
    // Without bonus items the next step follows directly, so the chain goes on with no empty
    // dialog.
    if (!mDrawn || mDrawn->omk_gets.empty()) return onQuitItemGet();
    ArgumentDialogItemGet bonus;
    for (const data::anyreward& got : mDrawn->omk_gets) {
        bonus.ListItemGetParam.push_back({got.item_id, got.num});
    }
    bonus.OnQuit = whileShown(&ScreenGacha::onQuitItemGet);
    ScreenManager::Instance().AddDialog(ScreenName::DialogItemGet, std::move(bonus));
}

void ScreenGacha::onQuitItemGet() {
    if (!mDrawn) return;
    // Bonus hearts are counted again here, although the dialog before has listed them: the show
    // presents the whole gain for each girl.
    auto gains = tablePieceGain(*mDrawn);
    if (gains.empty()) return onQuitPerformancePiece();
    ScreenManager::Instance().AddDialog(
        ScreenName::PerformancePiece,
        ArgumentScreenPerformancePieceParam{std::move(gains),
                                            whileShown(&ScreenGacha::onQuitPerformancePiece)});
}

// The show may tell of its end twice.
void ScreenGacha::onQuitPerformancePiece() {
    // The first call empties mDrawn, so a second one finds nothing and the way back starts only
    // once.
    if (std::exchange(mDrawn, nullptr)) start(shown(), returnToPage());
}

// Without new titles, those that are held serve.
Routine<> ScreenGacha::returnToPage() {
    // Taken before the fetch replaces the list. If the fetch fails or no title was shown, the
    // index stays as it is.
    const GachaPage::Title last = objPanelBody->title();
    if (co_await sendGachaCurrent() && last) chooseTitle(last->id);
    ScreenSetting();
    // Removed last, when the page beneath has been set up again. This also runs when no hearts
    // were won or only a refresh was asked for, and so no such show was opened.
    ScreenManager::Instance().RemoveScreen(ScreenName::PerformancePiece);
}

}  // namespace game
