/*
 * Registers the chat's manager, then its widgets with the layout loader, and last their style file
 * and the screen. Each attribute ties a name that layouts use to a member of the widget, so a
 * member can be renamed freely here, while changing the string breaks the layouts that set it.
 */
#include "social/chat/ChatFeature.h"

#include "shell/Feature.h"
#include "social/chat/ScreenChat.h"

namespace game {

void installChat(const Feature& feature) {
    feature.managers.add<ChatManager>();

    LayoutLoader& layouts = feature.layouts;
    layouts.registerWidget<ChatScrollRect>("ChatScrollRect").extends<ScrollView>();
    layouts.registerWidget<CityChatOneBase>("CityChatOneBase")
        .attribute("textMainMaxWidth", &CityChatOneBase::textMainMaxWidth)
        .attribute("btn_icon", &CityChatOneBase::btn_icon)
        .attribute("img_icon", &CityChatOneBase::img_icon);
    // The attribute "line" fills logPartsObject; the other names are those of their members.
    layouts.registerWidget<CityChatViewBase>("CityChatViewBase")
        .attribute("chatChannel", &CityChatViewBase::chatChannel)
        .attribute("inputfield", &CityChatViewBase::inputfield)
        .attribute("buttonsend", &CityChatViewBase::buttonsend)
        .attribute("line", &CityChatViewBase::logPartsObject);
    using Partners = ChatPersonalSelectListScript;
    registerList<Partners, ChatPersonalSelectCell>(layouts, "ChatPersonalSelectListScript")
        .attribute("ListNothingObject", &Partners::ListNothingObject)
        .attribute("ScrollBarObject", &Partners::ScrollBarObject);
    layouts.loadStyle("layouts/ChatWidgets.xml");

    SCREEN(ScreenChat);
}

}  // namespace game
