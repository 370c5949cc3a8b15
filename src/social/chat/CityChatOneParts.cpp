/*
 * Fills chat bubbles and fits them to their text. A line owns three bubbles, shows the one that
 * suits the message type, hides the others and takes its own height from the shown one. Filling
 * and measuring share one size calculation, so a height asked for beforehand matches the bubble
 * shown later.
 */
#include "social/chat/CityChatOneParts.h"

#include <algorithm>
#include <cmath>

#include "net/NetworkManager.h"

namespace game {

void CityChatOneBase::OnEnabledInitialize(Bag& disposable) {
    if (btn_icon) btn_icon->onClick(disposable, [this] { OnIconTap(); });
}

void CityChatOneBase::UpdateContent(Message::Type type, const std::string& icongraID,
                                    const Message& messagedata) {
    mType = type;
    mAuthor = messagedata.uid;
    txt_name->setText(messagedata.name);
    txt_time->setText(messagedata.time);
    txt_main->setText(messagedata.main);
    if (img_icon) img_icon->UpdateContentByPath(icongraID);
    WidthSizeFit();
}

// The label stretches with the bubble, which hangs in the line's upper corner.
Vec2 CityChatOneBase::bubbleFor(const std::string& main) const {
    constexpr float kFarSide = 48;  // that stays free, so that it is plain whose bubble it is
    // A stretched label's size is negative, namely what it lacks to its parent, so turning the
    // sign gives the margins: (-40, -30) means 40 by 30 around the text.
    Vec2 frame = txt_main->object().layout.size * -1;
    float room = object().size().x - std::abs(window->layout.position.x) - frame.x - kFarSide;
    Vec2 words = TextLayout(main, txt_main->style(), std::min(textMainMaxWidth, room)).size();
    return Vec2{std::ceil(words.x) + 1, std::ceil(words.y)} + frame;
}

void CityChatOneBase::WidthSizeFit() {
    window->setSize(bubbleFor(txt_main->text()));
}

float CityChatOneBase::heightFor(const std::string& main) const {
    // The window's y is negative below the line's top, so subtracting it adds the offset: a bubble
    // of 71 at -30 needs 101.
    return bubbleFor(main).y - window->layout.position.y;
}

void CityChatOneBase::OnIconTap() {
    // Bubbles are reused for other lines, so type and author are those of the latest
    // UpdateContent.
    if (mType == CHATONE_TYPE_OTHERPLAYER)
        NetworkManager::Instance().SendGetInteractUserData(mAuthor);
}

void CityChatOneParts::OnEnabledInitialize(Bag& disposable) {
    for (auto* bubble : {chatview_my, chatview_enemy, chatview_system})
        bubble->OnEnabledInitialize(disposable);
}

CityChatOneBase& CityChatOneParts::bubbleOf(Message::Type type) const {
    return *(type == CityChatOneBase::CHATONE_TYPE_MYSELF        ? chatview_my
             : type == CityChatOneBase::CHATONE_TYPE_OTHERPLAYER ? chatview_enemy
                                                                 : chatview_system);
}

void CityChatOneParts::UpdateContent(Message::Type type, const std::string& icongraID,
                                     const Message& messagedata) {
    CityChatOneBase& shown = bubbleOf(type);
    for (auto* bubble : {chatview_my, chatview_enemy, chatview_system})
        bubble->object().setActive(bubble == &shown);
    shown.UpdateContent(type, icongraID, messagedata);
    object().setHeight(shown.heightFor(messagedata.main));
}

}  // namespace game
