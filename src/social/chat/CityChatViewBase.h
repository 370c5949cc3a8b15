#pragma once

#include <string>
#include <vector>

#include "engine/layout/Template.h"
#include "engine/ui/InputField.h"
#include "social/chat/ChatScrollRect.h"
#include "social/chat/CityChatOneParts.h"

namespace game {

// The lines of one channel as a column of bubbles, of any width; it posts what is typed. Only the
// lines in view have objects. In a layout, below or beside a <Box use="ChatSendBar"/>:
//
//     <CityChatViewBase id="mChat" chatChannel="1" size="700 600"/>
//
// Its host calls OnEnabledInitialize at each showing, and SetChannelTab when it comes and goes.
class CityChatViewBase : public Component {
public:
    static constexpr int kNoTab = -1;

    // --- from the layout ---
    int chatChannel = ChatManager::CHAT_CHANNEL_WORLD;
    Ref<InputField> inputfield;
    Ref<CustomButton> buttonsend;
    TemplatePtr logPartsObject;

    void onStart() override;
    static char32_t ValidateInput(const std::string& text, size_t charIndex, char32_t addedChar);
    void OnEnabledInitialize(Bag& disposable);
    void SetChannelTab(int viewingtab);  // the one that its host shows
    void RefreshView();
    void SendMessage();
    void UpdateMessage(const ChatLines& lines);
    std::string getViewedMessageLatest() const;

    void onUpdate(const Tick&) override;
    void onLateUpdate(const Tick&) override;

private:
    // A line's place in the column, from its top.
    struct Place {
        std::shared_ptr<const ChatLine> line;
        float top, height;
    };
    struct Part {
        CityChatOneParts* view;
        std::shared_ptr<const ChatLine> line;  // null: it is free
    };
    Object& column() const { return *chatscrollrectNew->content; }
    Part& addPart();
    Part& partFor(const Place& place);
    void showLinesInView();
    void showEmptiness();
    void takeBackLostLines();

    ChatScrollRect* chatscrollrectNew;
    Object* noLines;
    Label* textNoLines;
    WIDGETS(chatscrollrectNew, noLines, textNoLines)

    int viewingChannel = ChatManager::CHAT_CHANNEL_GUILD;
    bool initialized = false;
    bool mSaysConnected = true;
    ChatLines viewedMessageAll;
    std::vector<Place> mPlaces;
    float mWidth = 0;  // that they were measured for
    std::vector<Part> logPartsList;
};

}  // namespace game
