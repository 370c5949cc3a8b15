/*
 * Holds the choice between two join rules and sends it to the server. The two approval buttons
 * only change a local flag and the colours; nothing is sent until OK starts the request. After a
 * good reply the new mode is copied into the pooled guild and into the manage dialog, if that is
 * open, so that both agree with the server. Then the dialog closes.
 */
#include "social/guild/DialogGuildCondition.h"

#include "net/Call.h"
#include "pool/player/GuildQueries.h"
#include "pool/player/MarkerQueries.h"
#include "records/replies/GuildRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "social/guild/DialogGuildManage.h"
#include "social/guild/ScreenGuild.h"

namespace game {
namespace {

// Channels run from 0 to 1, so 148 / 255.f is about 0.58. The f matters: 148 / 255 in integers
// would be 0.
constexpr Color colorSelect{1, 148 / 255.f, 64 / 255.f, 1}, colorUnselect{1, 1, 1, 1};

void paint(CustomButton& button, Label& label, bool isChosen) {
    button.object().get<Image>()->color = isChosen ? colorSelect : colorUnselect;
    label.setColor(isChosen ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1});
}

}  // namespace

void DialogGuildCondition::OnEnabledScreen() {
    GuildDialog::OnEnabledScreen();
    auto guild = poolOf<GuildQueries>().MyGuildData();
    // Without a pooled guild, or with any mode but AcceptUnneccesary, the dialog starts on the
    // stricter choice.
    choose(!guild || guild->rule.mode != ScreenGuild::AcceptUnneccesary);
    closeWith({mButtonCancel});
    mButtonApprovalNecessary->onClick(shown(), [this] { choose(true); });
    mButtonApprovalUnnecessary->onClick(shown(), [this] { choose(false); });
}

void DialogGuildCondition::choose(bool isNecessary) {
    necessary = isNecessary;
    refleshButtonColor();
}

void DialogGuildCondition::refleshButtonColor() {
    paint(*mButtonApprovalNecessary, *mTextApprovalNecessary, necessary);
    paint(*mButtonApprovalUnnecessary, *mTextApprovalUnnecessary, !necessary);
}

Routine<> DialogGuildCondition::sendGuildRule() {
    constexpr int32_t kLeastLevel = 0;  // the server's rules have one; the game asks for none
    const auto& guilds = poolOf<GuildQueries>();
    if (!guilds.getGuildJoined()) co_return;
    // Fixed before the wait: a tap on the other button during the request repaints the buttons,
    // but the mode that was sent is still the one stored below.
    int32_t mode = necessary ? ScreenGuild::AcceptNeccesary : ScreenGuild::AcceptUnneccesary;
    Reply reply = co_await ScreenGuild::act(
        call(NetworkManager::callSetGuildRule, guilds.getGuildId(), kLeastLevel, mode));
    if (!reply) co_return;

    if (auto guild = guilds.MyGuildData()) guild->rule.mode = mode;
    auto* manage =
        ScreenManager::Instance().GetScreen<DialogGuildManage>(ScreenName::DialogGuildManage);
    if (manage) manage->SetRuleMode(mode);
    // The requests may have ended with the rule.
    ScreenGuild* screen = ScreenGuild::find();
    if (screen && !poolOf<MarkerQueries>().isGuildMarker()) screen->EmptySubmitList.set(true);
    close();
}

}  // namespace game
