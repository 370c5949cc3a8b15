/*
 * Runs the footer: a panel of menus that slides in and out, and the marks for what is new. A tap
 * goes through OnSelectButton to the tutorial or straight to a screen, while checkArrival waits to
 * see whether that screen came. mMenu holds the menu last confirmed, the toggle group the one that
 * is lit, and the two may differ in between. isHide says where the panel rests; slide flips it and
 * settle derives the look from it. Footer events set the marks.
 */
#include "startup/menu/ScreenFooter.h"

#include <algorithm>

#include "pool/core/ViewChanges.h"
#include "shell/animation/WindowAnimations.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/SoundNumbers.h"
#include "social/chat/ChatManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

struct Menu {
    const char* screen;
    void (TutorialCityManager::*open)();  // where the tutorial may wait for the tap
};
// The position is the menu's number, shared with the buttons, the toggles and checkArrival, so the
// order matters. Where open is null, the tap changes the screen directly.
constexpr std::array<Menu, ScreenFooter::kMenus> kWays{{
    {ScreenName::CityHome, &TutorialCityManager::TutorialCheck_HomeOpen},
    {ScreenName::Quest, &TutorialCityManager::TutorialCheck_QuestOpen},
    {ScreenName::Jinei, &TutorialCityManager::TutorialCheck_JineiOpen},
    {ScreenName::Gacha, nullptr},
    {ScreenName::Souko, nullptr},
    {ScreenName::Chat, nullptr},
    {ScreenName::Etc, nullptr},
}};

// Null when there is no footer, which the static methods take as nothing to do.
ScreenFooter* present() {
    return ScreenManager::Instance().GetScreen<ScreenFooter>(ScreenName::Footer);
}

}  // namespace

void ScreenFooter::Initialize() {
    auto& opening = object().add<FooterOpenAnimation>();
    auto& closing = object().add<FooterCloseAnimation>();
    opening.window = closing.window = &footerButtonGroup->object();
    mOpening = &opening;
    mClosing = &closing;
    footerButtonGroup->object().layout.position = FooterOpenAnimation::CLOSE_WINDOW_POS;
    togglegroup->Initialize(static_cast<int>(mMenu));
}

void ScreenFooter::OnEnabledScreen() {
    for (size_t i = 0; i < kMenus; ++i) {
        buttons[i]->onClick(shown(), [this, i] { OnSelectButton(i); });
        ResetCaution(i);
    }
    // OnMenuClick plays the sound itself, so a refused tap stays silent, and so does the closing
    // after a choice.
    buttonMenuIn->SetUseSE(false);
    buttonMenuIn->onClick(shown(), [this] { OnMenuClick(true); });
    buttonMenuOut->onClick(shown(), [this] { OnMenuClick(true); });
    settle();
    // Set up before the check below, so that footer events sent during it are heard.
    receive<FooterEvent>(shown(), [this](const FooterEvent& event) { FooterEventReceive(event); });
    poolOf<ViewChanges>().Check_ModifiedView(true);
}

// --- the menus ---

void ScreenFooter::SetMenu(MENU menu) {
    mMenu = menu;
    togglegroup->SetToggleOn(menu);
}

void ScreenFooter::selectMenu(MENU menu) {
    if (ScreenFooter* footer = present()) footer->SetMenu(menu);
}

void ScreenFooter::conceal(bool isConcealed) {
    if (ScreenFooter* footer = present()) footer->object().setActive(!isConcealed);
}

void ScreenFooter::OnSelectButton(size_t menu) {
    if (!buttonMenuIn->isEnabled()) {  // the panel is moving
        // The tap has already moved the light, so it goes back to the confirmed menu.
        togglegroup->SetToggleOn(static_cast<int>(mMenu));
        return;
    }
    const Menu& way = kWays[menu];
    if (way.open) {
        (TutorialCityManager::Instance().*way.open)();
    } else {
        ScreenManager::Instance().ChangeScreen(way.screen);
    }
    start(shown(), checkArrival(menu));
    if (!isHide) OnMenuClick(false);
}

// Many ways lead to the lives and the gacha, which don't say so themselves.
void ScreenFooter::lightPresent() {
    const auto& id = ScreenManager::Instance().GetCurrentScreenId();
    const auto way = std::ranges::find(kWays, id, &Menu::screen);
    if (way != kWays.end()) SetMenu(static_cast<MENU>(way - kWays.begin()));
}

// The menu that was tapped is lit at once. When its screen doesn't come, the one before is again.
Routine<> ScreenFooter::checkArrival(size_t menu) {
    ScreenManager& screens = ScreenManager::Instance();
    const char* id = kWays[menu].screen;
    // Waits while the screen is loading or waking; any other status, a failed one too, ends the
    // wait.
    co_await until([&] {
        auto status = screens.GetScreenStatus(id);
        return status != ScreenManager::LOADING && status != ScreenManager::AWAKE;
    });
    co_await frames(2);
    // If the tap on the gacha from home fails, the light returns to home. If another menu has been
    // lit meanwhile, it is left alone, as that tap has its own check.
    if (screens.GetCurrentScreenId() == id) {
        SetMenu(static_cast<MENU>(menu));
    } else if (togglegroup->GetToggleOn() == static_cast<int>(menu)) {
        togglegroup->SetToggleOn(static_cast<int>(mMenu));
    }
}

// --- the panel ---

void ScreenFooter::OnMenuClick(bool isONOFFSound) {
    TutorialCityManager& tutorial = TutorialCityManager::Instance();
    if (tutorial.isTutorial() && tutorial.isTutorialBattle()) return;
    if (tutorial.isTutorialGachaEnd() && tutorial.isFooterMenuOff) return;
    if (isONOFFSound) buttonMenuIn->PlaySEDirect();
    start(shown(), slide());
}

Routine<> ScreenFooter::slide() {
    // Disabled until settle, which is also how OnSelectButton knows that the panel moves.
    buttonMenuIn->setEnabled(false);
    buttonMenuOut->setEnabled(false);
    if (isHide) {
        lightPresent();
        // What she has looked at since the last reply counts, too.
        poolOf<ViewChanges>().Check_ModifiedView(true);
        TutorialCityManager& tutorial = TutorialCityManager::Instance();
        if (tutorial.isTutorial()) tutorial.TutorialCheck_FooterOpen();
        // settle left it at 0, so without this the panel would slide in unseen.
        footerButtonGroup->alpha = 1;
    }
    WindowAnimationBase& animation = isHide ? *mOpening : *mClosing;
    co_await animation.Play();
    // Flipped only after the animation, as the choice above needs the old state and settle the new
    // one.
    isHide = !isHide;
    settle();
}

void ScreenFooter::settle() {
    imgMenuUp->setActive(isHide);
    imgMenuDown->setActive(!isHide);
    buttonMenuOut->object().setActive(!isHide);
    buttonMenuIn->setEnabled(true);
    buttonMenuOut->setEnabled(true);
    // The sound belongs to the next tap: a hidden panel gets the one for opening.
    buttonMenuIn->SetSEID(
        static_cast<int>(isHide ? SOUND_SE_NUM::MENUOPEN : SOUND_SE_NUM::MENUCLOSE));
    footerButtonGroup->alpha = isHide ? 0 : 1;
    // It waits below the safe area, where a tall window or a phone's margin lets a finger reach.
    footerButtonGroup->blocksTouches = !isHide;
}

// --- what is new ---

void ScreenFooter::FooterEventReceive(const FooterEvent& event) {
    switch (event.mode) {
        case FooterEvent::ON:
            UpdateCaution(event.id);
            break;
        case FooterEvent::OFF:
            ResetCaution(event.id);
            break;
        case FooterEvent::QUESTBOSSON:
            questRotation->setRotation(true);
            UpdateCaution(FooterEvent::QUEST);
            break;
        case FooterEvent::QUESTBOSSOFF:
            questRotation->setRotation(false);
            ResetCaution(FooterEvent::QUEST);
            break;
    }
    // Read back from the marks, so it holds after any event. With quest and gacha both new, only
    // the battle mark shows on the menu button; with gacha alone, the plain one.
    bool isQuest = cautions[FooterEvent::QUEST]->isActiveSelf();
    bool isAny = std::ranges::any_of(cautions, &Object::isActiveSelf);
    cautionBtlMenu->setActive(isQuest);
    cautionMenu->setActive(isAny && !isQuest);
}

void ScreenFooter::UpdateCaution(size_t menu) {
    // In the tutorial an update switches the mark off instead of on.
    bool isNew = !TutorialCityManager::Instance().isTutorial();
    if (isNew && menu == FooterEvent::CHAT) SetChatCautionType();
    cautions.at(menu)->setActive(isNew);
}

void ScreenFooter::ResetCaution(size_t menu) {
    cautions.at(menu)->setActive(false);
}

// Which room the news is from: the closest one counts.
void ScreenFooter::SetChatCautionType() {
    // At most one shows: news from world and person gives the personal mark, and guild news
    // outdoes both.
    auto [isWorld, isGuild, isPersonal] = ChatManager::Instance().newMessage;
    chat_caution_Guild->setActive(isGuild);
    chat_caution_Personal->setActive(isPersonal && !isGuild);
    chat_caution_World->setActive(isWorld && !isGuild && !isPersonal);
}

}  // namespace game
