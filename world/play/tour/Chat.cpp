// The three chats and the list of partners; a player to whom nobody has written; a lost connection.
#include "play/Tour.h"

namespace world {
namespace {

// Two tours of the chat screen. play writes in the world channel, looks into the guild's, writes
// to a partner, then lets the server refuse and drop the chat; playAlone opens the same screen in
// another town and looks at the personal and guild channels without partners or guild. Both go
// through openChat, and write needs the screen it leaves open, as it taps the input field and send
// button that are showing.
void write(Tour& tour, const std::string& words) {
    tour.player.tap("inputfield");
    tour.player.type(words);
    tour.player.tap("buttonsend");
}

void openChat(Tour& tour) {
    tour.player.tap("ScreenFooter/buttonMenuIn");
    tour.player.play(3);  // the menu slides in, and the lines come
    tour.visit({{"ScreenFooter/buttons5", "citychat_world/txt_main", ""}});
}

void play(Tour& tour) {
    tour.enterTown("chatty");
    openChat(tour);
    write(tour, "こんにちは！");
    write(tour,
          "<size=90>倉庫</size>のお話, "
          "参考になりました。わたしも自動売却を試してみます。鋳造は5つずつなんですね、知りませんで"
          "した。");
    tour.visit(
        {{"", "", "world", 1.5}, {"buttonchannelguild", "citychat_guild/txt_main", "guild"}});
    tour.visit({{"buttonchannelpersonal", "buttonPartner", "partners"},
                {"buttonPartner", "citychat_personal/txt_main", ""}});
    write(tour, "ありがとう！");
    // Typed but not sent, so the picture "personal" has words waiting in the field.
    tour.player.tap("inputfield");
    tour.player.type("さっそく");
    tour.visit({{"", "", "personal", 1.5}});

    // Both answers are set before the six seconds of play, which give the loss time to reach the
    // screen.
    tour.game.server.next("chat_refused", "", 2);
    tour.game.server.next("chat_dropped");
    tour.player.play(6);
    tour.visit({{"", "citychat_personal/noLines", "waits_for_connection"},
                {"buttonchannelworld", "chatview_system", ""},
                {"buttonsend", "DialogTextMessageCommon", "not_connected"}});
}

void playAlone(Tour& tour) {
    tour.enterTown("before_rank");
    openChat(tour);
    tour.visit({{"buttonchannelpersonal", "noPartners", "no_partners"},
                {"buttonchannelguild", "DialogMultipurpose", "no_guild"}});
}

const Tour::Entry kEntry("chat", play), kAlone("chat_alone", playAlone);

}  // namespace
}  // namespace world
