/*
 * Shows the banners of home in a scroller, with dots or a number for the position. Initialize()
 * reads the banners from the pool, requests their pictures, fills the scroller, gives the marker
 * its count, and then listens for scrolling. Each cell keeps a copy of its banner, from which it
 * renews the time left and decides what a tap opens.
 */
#include "startup/home/HomeRotationBannerScript.h"

#include "base/addresses/AppDefine.h"
#include "pool/player/BannerQueries.h"
#include "pool/player/MarkerQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "shell/web/DialogCommonWebView.h"
#include "shop/gacha/ScreenGachaSelectInitParam.h"

namespace game {
namespace {

constexpr float kAutoScrollInterval = 3, kScrollTime = 0.3f;

// Where something waits for the player.
SHOP_CATEGORY shopTab() {
    const auto& pool = poolOf<MarkerQueries>();
    // The first marker wins if both are set; with neither, the tab is CHARGE.
    if (pool.getMarkerFlagByMarkerListID(7)) return SHOP_CATEGORY::THIRTYDAYS;
    if (pool.getMarkerFlagByMarkerListID(8)) return SHOP_CATEGORY::ONE_ITEM;
    return SHOP_CATEGORY::CHARGE;
}

}  // namespace

// --- one banner ---

void HomeRotationBannnerCell::onStart() {
    mButton->onClick(life(), [this] { open(); });
}

void HomeRotationBannnerCell::UpdateContent(const HomeRotationBannerCellData& data) {
    mData = data;
    bannerImage->show(AppDefine::GetResourceURL_RotationBanner(data.textureName));
    UpdateHurry();
}

void HomeRotationBannnerCell::onUpdate(const Tick& tick) {
    checktime += tick.dt;
    // The time left is renewed once per CHECKWAIT, not on every frame. UpdateHurry() resets the
    // counter, so new content also starts a new interval.
    if (checktime >= CHECKWAIT) UpdateHurry();
}

void HomeRotationBannnerCell::UpdateHurry() {
    checktime = 0;
    std::string left;
    if (mData.hurry_flag == 1) {
        auto time = poolOf<PoolCore>().getTimeUntil(mData.endtime);
        // Once the end has passed, the text stays empty, and text and background vanish while the
        // banner remains.
        if (time.count() > 0) left = TextManager::instance().GetHomeBannerHurryText(time);
    }
    hurryText->setText(left);
    hurryBackImage->setActive(!left.empty());
}

void HomeRotationBannnerCell::open() const {
    // Counting starts at 1, so Gacha is 2 and Shop is 3. A banner of another type does nothing
    // when tapped.
    enum Type { Notice = 1, Gacha, Shop };
    ScreenManager& screens = ScreenManager::Instance();
    if (mData.type == Notice) {
        screens.AddDialog(
            ScreenName::DialogWebView,
            ArgumentDialogCommonWebViewParam{poolOf<BannerQueries>().GetNoticeUrl(), "NOTICE"});
    } else if (mData.type == Gacha) {
        screens.ChangeScreen(ScreenName::Gacha, ScreenGachaSelectInitParam{mData.param});
    } else if (mData.type == Shop) {
        // A parameter of 0 leaves the choice to shopTab(); other numbers are taken as the category
        // unchecked.
        screens.ChangeScreen(ScreenName::Shop, mData.param == 0
                                                   ? shopTab()
                                                   : static_cast<SHOP_CATEGORY>(mData.param));
    }
}

// --- the dots ---

void HomeRotationBannerCurrentPositionMarkerManager::Initialize(int count, int current) {
    // Set first, because UpdateMarker() wraps the position by it.
    max = count;
    UpdateMarker(current);
}

void HomeRotationBannerCurrentPositionMarkerManager::UpdateMarker(int current) {
    int dots = static_cast<int>(Markers.size());
    // Wraps around: of 5 banners, 5 becomes 0 and 7 becomes 2. Each negative position becomes the
    // last, 4, however far below zero it is. Without banners this is skipped, as the remainder by
    // 0 is undefined.
    if (max > 0) current = current < 0 ? max - 1 : current % max;
    // With more banners than dots, a number replaces them: 5 dots and 8 banners at position 2 show
    // "3/8". With 3 banners, the first three dots show and the rest are hidden.
    TextPositionText->object().setActive(dots < max);
    if (dots < max) TextPositionText->setText(text(current + 1, "/", max));
    for (int i = 0; i < dots; ++i) {
        OnOffMarker& dot = *Markers[static_cast<size_t>(i)];
        dot.object().setActive(dots >= max && i < max);
        dot.setOnOff(i == current);
    }
}

// --- all of them ---

void HomeRotationBannerScript::Initialize() {
    DataListSet();
    // Hooked up after the list is filled, when the marker already has its count.
    Controller().OnItemChanged([this](int i) { onitemchange(i); });
    Controller().OnManualSnapScroll(onSnapScroll);
}

void HomeRotationBannerScript::onSnapScroll() {
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::BANNERSLIDE);
}

void HomeRotationBannerScript::DataListSet() {
    std::vector<HomeRotationBannerCellData> banners;
    std::vector<ResourceRequest<SpritePtr>> pictures;
    for (const auto& banner : poolOf<BannerQueries>().getRotationBannerList()) {
        pictures.push_back(AssetManager::Asset_LoadAssetAsync<SpritePtr>(
            AppDefine::GetResourceURL_RotationBanner(banner.graphicName)));
        // The size before the insertion is the banner's own place in the list: 0, 1, 2 and so on.
        banners.push_back({banner.graphicName, banner.type, banner.param, banner.iD,
                           static_cast<int>(banners.size()), banner.hurry_flag, banner.endtime});
    }
    // Kept in a member, so that the requests outlive this function. The earlier ones are replaced
    // only after all new ones are made.
    mPictures = std::move(pictures);
    SetUpScroll(std::move(banners));
    // Needs the filled scroller, from which both the count and the selected place are read.
    postionMarker->Initialize(ListCount(), Controller().getSelectindex(0));
}

void HomeRotationBannerScript::AutoScrollSetting(bool isOn) {
    // An interval of 0 stands for no scrolling by itself.
    Controller().SetAutoScroll(isOn ? kAutoScrollInterval : 0, kScrollTime);
}

void HomeRotationBannerScript::OnScrollButton(int vec) {
    onSnapScroll();
    Controller().ScrollBy(static_cast<float>(vec), kScrollTime);
}

}  // namespace game
