#pragma once

#include <array>

#include "pool/core/PoolEvents.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// The menu of the game, always there: a panel that slides in with seven ways through the town, and
// what is new behind each.
class ScreenFooter : public ScreenBase {
public:
    using FooterEvent = game::FooterEvent;  // the pool's, which stands below the footer
    using MENU = FooterEvent::MENU;
    using enum MENU;
    enum {
        FOOTERMENUBTNID_TOP,
        FOOTERMENUBTNID_QUEST,
        FOOTERMENUBTNID_JINEI,
        FOOTERMENUBTNID_LESSON,
        FOOTERMENUBTNID_SOUKO,
        FOOTERMENUBTNID_CHAT,
        FOOTERMENUBTNID_ETC
    };
    static constexpr size_t kMenus = 7;
    static constexpr MENU INITMENU = TOP;

    void Initialize() override;
    void OnEnabledScreen() override;

    // A main screen says which menu it belongs to.
    void SetMenu(MENU menu);
    // The same for screens, which may stand without a footer.
    static void selectMenu(MENU menu);
    // A show that fills the window takes it out of sight.
    static void conceal(bool isConcealed);

    void OnMenuClick(bool isONOFFSound);
    void OnSelectButton(size_t menu);

    // The badges.
    void FooterEventReceive(const FooterEvent& event);
    void UpdateCaution(size_t menu);
    void ResetCaution(size_t menu);

private:
    void SetChatCautionType();
    void settle();
    Routine<> slide();
    void lightPresent();
    Routine<> checkArrival(size_t menu);

    CustomToggleGroup* togglegroup;
    std::array<CustomButton*, kMenus> buttons;
    std::array<Object*, kMenus> cautions;  // by menu: something is new there
    CustomButton *buttonMenuIn, *buttonMenuOut;
    Object *cautionMenu, *cautionBtlMenu;  // the same of all menus, on the button that opens them
    Object *imgMenuUp, *imgMenuDown;
    Object *chat_caution_World, *chat_caution_Guild, *chat_caution_Personal;
    FooterQuestRotation* questRotation;
    CanvasGroup* footerButtonGroup;
    WIDGETS(togglegroup, buttons, cautions, buttonMenuIn, buttonMenuOut, cautionMenu,
            cautionBtlMenu, imgMenuUp, imgMenuDown, chat_caution_World, chat_caution_Guild,
            chat_caution_Personal, questRotation, footerButtonGroup)

    Ref<WindowAnimationBase> mOpening, mClosing;
    bool isHide = true;       // the panel is closed
    size_t mMenu = INITMENU;  // whose screen shows
};

}  // namespace game
