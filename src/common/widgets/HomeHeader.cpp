/*
 * Keeps the header's texts in step with the player's values and opens the charge dialog.
 * Initialize subscribes to the values and the button, while SetView writes the present values at
 * once and shows the texts again after SetHidden.
 */
#include "common/widgets/HomeHeader.h"

#include "common/dialogs/ArgumentScreenChargeParam.h"
#include "pool/core/ViewChanges.h"
#include "pool/player/PlayerQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void HomeHeader::Initialize(Bag& bag) {
    btn_Charge1->onClick(bag, [this] { openCharge(this); });
    auto& pool = poolOf<ViewChanges>();
    pool.RP_PlayerLevel.on(bag, [this](int level) {
        text_PlayerLevel->setText(TextManager::getHomeLevelText(level));
    });
    pool.RP_PlayerName.on(bag, [this](const std::string& name) { text_PlayerName->setText(name); });
    // Used only during this call, so it may capture by reference. The inner function stays
    // subscribed and therefore holds the label's pointer by value.
    auto follow = [&](Property<int64_t>& amount, Label* label) {
        amount.on(bag, [label](int64_t number) {
            label->setText(TextManager::longToStringComma(number));
        });
    };
    follow(pool.RP_GameMoney, text_GameMoney);
    follow(pool.RP_TotalPower, text_TotalPower);
    follow(pool.RP_RealMoneyCoin, text_RealMoneyCoin);
}

void HomeHeader::SetView() {
    const auto& pool = poolOf<PlayerQueries>();
    text_PlayerLevel->setText(TextManager::getHomeLevelText(pool.getPlayerLevel()));
    text_PlayerName->setText(pool.getPlayerName());
    text_GameMoney->setText(TextManager::longToStringComma(pool.getGameMoney()));
    text_TotalPower->setText(TextManager::longToStringComma(pool.getTotalPower()));
    text_RealMoneyCoin->setText(TextManager::longToStringComma(pool.getRealMoneyCoin()));
    showTexts(true);
    UpdateChargeMarker();
}

void HomeHeader::UpdateChargeMarker() {
    img_Marker_Charge->setActive(false);
}

// Switches the five labels and not the header itself, so the charge button stays when the texts
// are hidden.
void HomeHeader::showTexts(bool isShown) {
    for (Label* text :
         {text_PlayerLevel, text_PlayerName, text_GameMoney, text_TotalPower, text_RealMoneyCoin}) {
        text->object().setActive(isShown);
    }
}

// Static, with a Ref in place of this: the purchase may complete after the header is gone, and the
// callback then does nothing.
void HomeHeader::openCharge(Ref<HomeHeader> header) {
    ArgumentScreenChargeParam param;
    param.mOnCompletedBuyItemCallBack = [header] {
        if (header) header->UpdateChargeMarker();
    };
    ScreenManager::Instance().AddDialog(ScreenName::Charge, std::move(param));
}

}  // namespace game
