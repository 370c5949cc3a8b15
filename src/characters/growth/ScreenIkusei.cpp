/*
 * Runs the screen from which all ways of growth are opened. OnEnabledScreen binds the buttons,
 * sets their marks and follows the pool's values behind them, so that UpdateButton runs when these
 * change. A tap runs the action stored in its button, which opens a dialog; all but the craft one
 * are given a callback that updates the buttons again.
 */
#include "characters/growth/ScreenIkusei.h"

#include "characters/growth/DialogIkuseiVessamorKirikae.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void ScreenIkusei::OnEnabledScreen() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    bindButtons();
    UpdateButton();
    // Holds the four values UpdateButton depends on. A new condition there belongs in this tuple
    // too, or its change alone won't refresh the buttons.
    auto chances = [&pool] {
        return std::tuple(pool.isHaveAvailableAwakeVessamor(),
                          pool.isHaveAvailableCombineBuildingParts(),
                          pool.isHaveAvailableCombineJewel(), pool.isJewelEquipLevel());
    };
    follow(shown(), chances, [this](const auto&) { UpdateButton(); });
    mTextJewelNotReleased->setText(TextManager::instance().GetConbineText(
        "LEVEL_RELEASE_V2", {pool.getJewelEquipableLevel()}));
    mVessamorImage->UpdateContentByPath(pool.getFavoriteVessamorGraphicPass());
    header->Initialize(shown());
    header->SetView();
}

void ScreenIkusei::bindButtons() {
    // The first pair is spelled out so that the list's type can be deduced; the braced ones take
    // that type.
    for (auto [way, onClicked] : {std::pair(&mButtonIkusei, &ScreenIkusei::OnClickedIkuseiButton),
                                  {&mButtonKakusei, &ScreenIkusei::OnClickedKakuseiButton},
                                  {&mButtonGousei, &ScreenIkusei::OnClickedGouseiButton},
                                  {&mButtonSell, &ScreenIkusei::OnClickedSellButton},
                                  {&mButtonKyouka, &ScreenIkusei::OnClickedKyoukaButton},
                                  {&mButtonCraft, &ScreenIkusei::OnClickedCraftButton}}) {
        way->SetCallbackClickedButton(std::bind_front(onClicked, this));
        // Captures the pointer to the screen's own member, so a tap runs whatever action is stored
        // there at that time.
        way->mButtonBase->onClick(shown(), [way] { way->OnClickedButton(); });
    }
    mButtonBack->onClick(shown(),
                         [] { ScreenManager::Instance().ChangeScreen(ScreenName::CityHome); });
}

void ScreenIkusei::openPicker(IKUSEI_TYPE type) {
    openDialog(ScreenName::DialogIkuseiVessamorKirikae,
               ArgumentDialogIkuseiVessamorKirikaeParam{type, updating()});
}

void ScreenIkusei::openDialog(const char* id, std::any argument) {
    ScreenManager::Instance().AddDialog(id, std::move(argument));
}

std::function<void()> ScreenIkusei::updating() {
    return whileThere(this, [this] { UpdateButton(); });
}

void ScreenIkusei::UpdateButton() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    mButtonKakusei.SetDeco(pool.isHaveAvailableAwakeVessamor());
    mButtonGousei.SetDeco(pool.isHaveAvailableCombineBuildingParts());
    mButtonKyouka.SetDeco(pool.isHaveAvailableCombineJewel());
    // Button and note go by the same test, so the note shows exactly while the button is disabled.
    // The mark above is set independently of it.
    mButtonKyouka.SetInteractable(pool.isJewelEquipLevel());
    mJewelNotReleasedObject->setActive(!pool.isJewelEquipLevel());
}

}  // namespace game
