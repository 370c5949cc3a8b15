#pragma once

namespace game {

// What the pool announces after a reply.

// Shows or hides the badge on a button of the footer. The quest button has another one for a boss.
struct FooterEvent {
    enum MENU { TOP, QUEST, JINEI, LESSON, GACHA = LESSON, SOUKO, CHAT, ETC } id;
    enum ACTION { ON, OFF, QUESTBOSSON, QUESTBOSSOFF } mode;
};
// The warehouse holds something else now.
struct SoukoChangeEvent {};
// There is more to read of battles that the player hasn't seen.
struct LeftedResultEvent {};
// A reward went to the present box.
struct ScreenMissionReceiveToPresentBoxEvent {};

}  // namespace game
