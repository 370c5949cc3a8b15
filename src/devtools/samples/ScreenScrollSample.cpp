/*
 * Fills a scrolling page with numbered icons, a few in each frame to spread the work. Each icon
 * loads its pictures in a routine of its own, held like create() by the page's shown() bag, and
 * hiding the page destroys the icons.
 */
#include "devtools/samples/ScreenScrollSample.h"

#include "assets/loading/AssetManager.h"
#include "base/formats/TextFormat.h"
#include "base/helpers/Random.h"
#include "engine/app/App.h"
#include "story/tutorial/TutorialManager.h"

namespace game {
namespace {

constexpr int kItems[] = {213001, 213002, 213004, 213005, 214001, 214002};

Routine<SpritePtr> loadPicture(std::string name) {
    auto request = AssetManager::Asset_LoadAssetAsync<SpritePtr>(name + ".png");
    co_await until([&] { return request->isDone; });
    co_return request->asset;
}

}  // namespace

Routine<> ItemIcon::load(int num) {
    text->setText(formatText("No.{0}", {num}));
    int kind = randomBelow(std::size(kItems));
    // Backgrounds count from 1 while kItems counts from 0: kind 3 takes background 04 and picture
    // 213005.
    imagebg->sprite = co_await loadPicture(formatText("icon/item_weapon_bg_{0:D2}", {kind + 1}));
    imageicon->sprite = co_await loadPicture(formatText("icon/item_weapon_{0}", {kItems[kind]}));
    // Shown last, so that the panel doesn't appear with half its pictures.
    panel->setActive(true);
}

Routine<> ScreenScrollSample::create() {
    constexpr int kIcons = 60, kInAFrame = 5;
    co_await seconds(0.2);
    TemplatePtr icon = App::get().layouts.load("layouts/SampleItemIcon.xml");
    for (int num = 1; num <= kIcons; ++num) {
        viewicons.push_back(&icon->instantiate<ItemIcon>(*scrollparent));
        viewicons.back()->Initialize(num, shown());
        // Pauses after 5, 10 and so on up to 60, so the tutorial check comes a frame after the
        // last icons.
        if (num % kInAFrame == 0) co_await frames(1);
    }
    TutorialManager::Instance().CheckTutorial(*this);
}

void ScreenScrollSample::OnDisableScreen() {
    // The list is emptied before the icons go, and the Ref is checked because an icon may have
    // gone already.
    for (const Ref<ItemIcon>& icon : std::exchange(viewicons, {})) {
        if (icon) icon->object().destroy();
    }
}

}  // namespace game
