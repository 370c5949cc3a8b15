#pragma once

#include "shell/screens/ScreenBase.h"
#include "shop/gacha/GachaCategoryListScript.h"
#include "shop/gacha/GachaPage.h"
#include "shop/gacha/GachaPerformance.h"

namespace game {

// The gacha: choose a banner, pay, and see what comes out. It stays loaded between visits.
class ScreenGacha : public ScreenBase {
public:
    static constexpr float TRANSITION_TIME = 0.6f;  // seconds, of the release show's fades

    bool TutorialStartGachaFinished = false;  // the tutorial has begun its lesson here

    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override;
    bool AllowsInstantAdv() const override {
        return SendLotCount() == 0 && !GetCanvasGroupPerformanceActive();
    }
    void FetchAnew() override { start(shown(), returnToPage()); }
    void OnDisableScreen() override;

    void ChangeIndex(int index);   // the list tells which title is chosen
    virtual void UpdateConsume();  // shows prices and counters anew
    int SendLotCount() const { return send_lot_count; }
    bool GetCanvasGroupPerformanceActive() const;
    virtual void CanvasGroupPerformanceEnable(bool value);

private:
    void bindButtons();
    Routine<bool> sendGachaCurrent();
    static void takeTitles(const data::responsebody& reply);
    void showAnew(const data::responsebody& reply);
    Routine<> openTitles(int32_t initGachaID);
    void chooseTitle(int32_t initGachaID);
    void ScreenSetting();
    void updateResourcesData();
    void openCharge();
    void onPurchase();
    void openDetail();

    Routine<> lotGacha(int count);
    Routine<bool> canDraw(GachaPage::Title title, data::gacha_consume_t cost);  // or says why not
    Routine<bool> confirm(GachaPage::Title title, int count, data::gacha_consume_t cost);
    Routine<bool> sendLotGacha(int32_t gachaId, data::gacha_consume_t& cost);
    void performanceLotAE();
    void showBonusItems();
    void onQuitItemGet();
    void onQuitPerformancePiece();
    Routine<> returnToPage();
    std::function<void()> whileShown(void (ScreenGacha::*step)());

    CustomButton *mButtonBackHome, *mButtonBuyGem, *mButtonGachaDetail;
    PictureSlot *mImageHeaderGem, *mImageHeaderNormalTicket, *mImageHeaderEquipTicket;
    Label *mTextGemNum, *mTextNormalTicketNum, *mTextEquipTicketNum;
    Object *objMarkerCharge, *objPanelList;
    GachaCategoryListScript* mListScriptGachaCategory;
    GachaPage* objPanelBody;
    GachaPerformance* objCanvasGroupPerformance;
    CanvasGroup* mPage;
    WIDGETS(mButtonBackHome, mButtonBuyGem, mButtonGachaDetail, mImageHeaderGem,
            mImageHeaderNormalTicket, mImageHeaderEquipTicket, mTextGemNum, mTextNormalTicketNum,
            mTextEquipTicketNum, objMarkerCharge, objPanelList, mListScriptGachaCategory,
            objPanelBody, objCanvasGroupPerformance, mPage)

    int current_index = -1;
    int send_lot_count = 0;  // from the press until all results show; no other draw begins then
    // The last draw's reply, until the way back to the page has begun.
    std::shared_ptr<const data::response_gacha> mDrawn;
};

}  // namespace game
