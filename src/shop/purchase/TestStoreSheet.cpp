/*
 * Puts up a sheet that asks whether to pay for a product or tells that a purchase failed. show()
 * loads the page, waits until a button or the back key has set mAnswer, and returns that. mShown
 * holds the button listeners and also marks that a sheet is up.
 */
#include "shop/purchase/TestStoreSheet.h"

#include <algorithm>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "pool/core/PoolCore.h"
#include "records/master/MasterData.h"
#include "shell/display/CameraManager.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

struct Page : Component {
    Label *mTextName, *mTextPrice;
    Object *mOffer, *mFailure;
    Button *mButtonPay, *mButtonCancel, *mButtonLeave;
    WIDGETS(mTextName, mTextPrice, mOffer, mFailure, mButtonPay, mButtonCancel, mButtonLeave)

    // This store has no catalogue of its own.
    void name(const std::string& productId) {
        const auto& rows = poolOf<PoolCore>().getSDPoolAll().shop_product;
        // An id without a row is shown as it is, and the price label keeps what the layout gave
        // it.
        auto row = std::ranges::find(rows, productId, &data::SD_Shop_product::shop_google_id);
        mTextName->setText(row == rows.end() ? productId : row->item_name);
        if (row != rows.end())
            mTextPrice->setText(TextManager::instance().GetRealMoneyPriceText(row->price));
    }
};

}  // namespace

Routine<bool> TestStoreSheet::show(std::string productId, bool isOffer) {
    // A second request waits here, since mAnswer and mShown serve one sheet at a time.
    co_await until([this] { return mShown.isEmpty(); });
    Ref<Page> page = &mLayouts.load("layouts/TestStoreSheet.xml")->instantiate<Page>(object());
    page->object().get<Canvas>()->camera = CameraManager::Instance().camera;
    page->name(productId);
    page->mOffer->setActive(isOffer);
    page->mFailure->setActive(!isOffer);

    mAnswer.reset();
    page->mButtonPay->onClick(mShown, [this] { mAnswer = true; });
    for (Button* button : {page->mButtonCancel, page->mButtonLeave})
        button->onClick(mShown, [this] { mAnswer = false; });
    co_await until([this] { return mAnswer.has_value(); });
    mShown.clear();
    page->object().destroy();
    co_return *mAnswer;
}

Routine<> TestStoreSheet::tellOfFailure(std::string productId) {
    co_await show(std::move(productId), false);
}

bool TestStoreSheet::takeBackKey() {
    if (mShown.isEmpty()) return false;
    // Back counts as a no, but an answer already given stands until show() picks it up.
    if (!mAnswer) mAnswer = false;
    return true;
}

}  // namespace game
