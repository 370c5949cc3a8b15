#pragma once

#include <string>

#include "common/icons/VessamorImageBase.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomButton.h"
#include "social/chat/ChatManager.h"

namespace game {

// One way to show a line: a bubble as small as its text, with who wrote it and when.
class CityChatOneBase : public Component {
public:
    using Message = ChatManager::chatMessegeData;
    static constexpr auto CHATONE_TYPE_MYSELF = Message::Myself,
                          CHATONE_TYPE_OTHERPLAYER = Message::OtherPlayer,
                          CHATONE_TYPE_SYSTEM = Message::System;

    // --- from the layout ---
    float textMainMaxWidth = 1476;  // less where the panel is narrower
    Ref<CustomButton> btn_icon;     // the system has no face
    Ref<VessamorImageBase> img_icon;

    void OnEnabledInitialize(Bag& disposable);
    void UpdateContent(Message::Type type, const std::string& icongraID,
                       const Message& messagedata);
    void WidthSizeFit();
    void OnIconTap();
    float heightFor(const std::string& main) const;  // without showing it

private:
    Vec2 bubbleFor(const std::string& main) const;

    Object* window;
    Label *txt_name, *txt_time, *txt_main;
    WIDGETS(window, txt_name, txt_time, txt_main)

    Message::Type mType = CHATONE_TYPE_SYSTEM;
    std::string mAuthor;
};

// A line of a chat panel, in the one of its three ways that suits the author.
class CityChatOneParts : public Component {
public:
    using Message = CityChatOneBase::Message;

    void OnEnabledInitialize(Bag& disposable);
    void UpdateContent(Message::Type type, const std::string& icongraID,
                       const Message& messagedata);
    float heightFor(const Message& message) const {
        return bubbleOf(message.type).heightFor(message.main);
    }

private:
    CityChatOneBase& bubbleOf(Message::Type type) const;

    CityChatOneBase *chatview_my, *chatview_enemy, *chatview_system;
    WIDGETS(chatview_my, chatview_enemy, chatview_system)
};

}  // namespace game
