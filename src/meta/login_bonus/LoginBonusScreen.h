#pragma once

#include <optional>
#include <vector>

#include "engine/layout/LayoutLoader.h"
#include "meta/login_bonus/LoginBonusCellBase.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/PictureSlot.h"

namespace game {
namespace data {
struct loginbonus_items;
struct SD_Loginbonus;
}  // namespace data

// Celebrates a bonus that the login has brought, which is its argument. The daily one, the one for
// new players, for those who are back, and for a girl's birthday each have an id and a layout.
class LoginBonusScreen : public ScreenBase {
public:
    static constexpr double TIMESPAN_NEXT_EFFECT = 2.5;  // seconds until tomorrow sparkles
    struct Kind;                                         // in what the four differ

    // Makes the four known, and the stamp card's widgets.
    static void install(LayoutLoader& layouts);

    void OnEnabledScreen() override;
    void OnBackKey() override { OnNext(); }
    void OnDisableScreen() override;

private:
    const Kind& kind() const;
    void greet(const data::SD_Loginbonus& row);
    void showDays(const data::SD_Loginbonus& row);
    void showGift();
    void promptForTap();
    void OnNext();

    CustomButton* buttonOutView;
    PictureSlot* imageBG;
    std::optional<PictureSlot*> imageChara;
    std::optional<Label*> textCharaName;
    std::vector<LoginBonusCellBase*> bonuscells;
    Object* imageTap;
    WindowAnimationBase *flashAnime, *fadeInAnime;
    WIDGETS(buttonOutView, imageBG, imageChara, textCharaName, bonuscells, imageTap, flashAnime,
            fadeInAnime)

    std::shared_ptr<data::loginbonus_items> loginbonusdata;
    bool mIsClosing = false;
    Bag mTapLoop;
};

}  // namespace game
