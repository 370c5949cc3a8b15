/*
 * Shows one chat channel as a scrolling column and sends what is typed. Each frame onUpdate
 * compares the manager's lines with those it has; on a change UpdateMessage works out a top and
 * height for each line with text. Later in the frame onLateUpdate holds the scroll at the newest
 * line unless the player has moved it, then hands a small pool of bubbles to the places in view.
 * Nothing runs until OnEnabledInitialize has been called.
 */
#include "social/chat/CityChatViewBase.h"

#include <algorithm>
#include <span>

#include "base/addresses/AppDefine.h"
#include "pool/characters/CharacterQueries.h"
#include "shell/dialogs/DialogTextMessageCommon.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

constexpr float kGap = 14;  // between two lines, and at both ends

}  // namespace

void CityChatViewBase::onStart() {
    // The filter already set is captured and runs first, so its verdict is what ValidateInput
    // sees.
    inputfield->filter = [before = inputfield->filter](const std::string& text, size_t at,
                                                       char32_t character) {
        return ValidateInput(text, at, before ? before(text, at, character) : character);
    };
}

char32_t CityChatViewBase::ValidateInput(const std::string&, size_t, char32_t addedChar) {
    // Lines with surrogates are refused by ChatManager::InsertMessage, so they are kept out of the
    // field already.
    return ChatManager::isSurrogate(addedChar) ? 0 : addedChar;
}

void CityChatViewBase::OnEnabledInitialize(Bag& disposable) {
    buttonsend->onClick(disposable, [this] { SendMessage(); });
    inputfield->onSend(disposable, [this] { SendMessage(); });
    initialized = true;
}

void CityChatViewBase::SetChannelTab(int viewingtab) {
    viewingChannel = viewingtab;
    // Clearing isTouch makes the next onLateUpdate jump to the newest line.
    if (viewingtab == chatChannel) chatscrollrectNew->isTouch = false;
    ChatManager::Instance().SetViewingChannel(viewingtab == chatChannel, chatChannel);
}

void CityChatViewBase::RefreshView() {
    chatscrollrectNew->isTouch = false;
    noLines->setActive(false);  // until a frame has shown that none come
    UpdateMessage(ChatManager::Instance().currentMessageAllView()[chatChannel]);
}

void CityChatViewBase::SendMessage() {
    // Where several panels are bound to one input field, only the panel whose channel is viewed
    // sends the text.
    if (viewingChannel != chatChannel || inputfield->text().empty()) return;
    // On failure the text stays in the field, so the player can send it again.
    if (!ChatManager::Instance().SendMessageEx(inputfield->text(), chatChannel))
        return showTextMessage({TextManager::instance().Get("CHAT_NOT_SENT")});
    inputfield->setText("");
    chatscrollrectNew->isTouch = false;
}

std::string CityChatViewBase::getViewedMessageLatest() const {
    return mPlaces.empty() ? "" : mPlaces.back().line->message;
}

// Only new lines are measured. What the player reads stays in place when old ones go.
void CityChatViewBase::UpdateMessage(const ChatLines& lines) {
    viewedMessageAll = lines;
    std::vector<Place> before = std::exchange(mPlaces, {});
    if (std::exchange(mWidth, column().size().x) != mWidth) {
        before.clear();
        // A part without a line counts as free, so partFor will fill and size it again for the new
        // width.
        for (Part& part : logPartsList) part.line = nullptr;
    }
    // Measuring needs the layout of some part but does not fill it, so the first one serves, and
    // is made if there is none yet.
    const CityChatOneParts& ruler = *(logPartsList.empty() ? addPart() : logPartsList[0]).view;
    float top = kGap, shift = 0;
    auto known = before.begin();
    for (const auto& line : viewedMessageAll) {
        if (line->message.empty()) continue;
        while (known != before.end() && known->line->time < line->time) ++known;
        // Both lists run in time order, so one forward walk matches them. The test is for the same
        // object, not just the same time; anything else is measured anew.
        bool isKnown = known != before.end() && known->line == line;
        // The last known line that passes sets the shift. With heights of 50 the tops are 14, 78
        // and 142; scrolled to 100, the third still passes (142 <= 164). If the first line goes,
        // the third moves to 78, the shift is -64 and the scroll becomes 36, so the text stands
        // still.
        if (isKnown && known->top <= column().layout.position.y + known->height + kGap)
            shift = top - known->top;
        float height = isKnown ? known->height : ruler.heightFor(ChatManager::ParseMessage(*line));
        mPlaces.push_back({line, top, height});
        top += height + kGap;
    }
    column().setHeight(top);
    column().layout.position.y += shift;
}

// She can send it again, unless she is writing something else by now.
void CityChatViewBase::takeBackLostLines() {
    if (viewingChannel != chatChannel) return;
    ChatManager& chat = ChatManager::Instance();
    std::string others;
    // This empties the queue. With A, B and C lost and the field empty, A goes back into the
    // field, while B and C are listed together in one notice.
    while (std::optional<std::string> line = chat.takeLost(chatChannel)) {
        if (inputfield->isEmpty()) {
            inputfield->setText(*line);
        } else {
            others += "\n" + *line;
        }
    }
    if (!others.empty())
        chat.sayInChannel(chatChannel, TextManager::instance().Get("CHAT_LOST") + others);
}

void CityChatViewBase::onUpdate(const Tick&) {
    if (!initialized) return;
    // Done before the check for dragging, so lost lines come back even while a finger holds the
    // column.
    takeBackLostLines();
    // A column that grew under a finger would slip away from it.
    if (chatscrollrectNew->isDragged()) return;
    const ChatLines& lines = ChatManager::Instance().currentMessageAllView()[chatChannel];
    if (lines != viewedMessageAll || column().size().x != mWidth) UpdateMessage(lines);
    showEmptiness();
}

void CityChatViewBase::showEmptiness() {
    const ChatManager& chat = ChatManager::Instance();
    bool isConnected = chat.isConnected();
    // When connected and the channel already has lines that this view has not placed yet, the
    // notice stays hidden, for they are about to appear.
    noLines->setActive(mPlaces.empty() && !(isConnected && chat.hasLines(chatChannel)));
    // The text is set only when the state changes. As mSaysConnected starts true, the layout's own
    // text stands until the connection is first seen missing.
    if (std::exchange(mSaysConnected, isConnected) == isConnected) return;
    textNoLines->setText(
        TextManager::instance().Get(isConnected ? "CHAT_NO_LINES" : "CHAT_UNCONNECTED"));
}

void CityChatViewBase::onLateUpdate(const Tick&) {
    if (!initialized) return;
    if (!chatscrollrectNew->isTouch) chatscrollrectNew->setPosition({0, 0});
    showLinesInView();
}

void CityChatViewBase::showLinesInView() {
    float top = column().layout.position.y, bottom = top + chatscrollrectNew->object().size().y;
    // Places are sorted by top and do not overlap, so their lower edges are sorted too and can be
    // searched. For a view from 100 on, a line from 14 to 64 is skipped and one from 78 to 128 is
    // the first.
    auto first = std::ranges::lower_bound(
        mPlaces, top, {}, [](const Place& place) { return place.top + place.height; });
    std::span inView(first,
                     std::ranges::lower_bound(first, mPlaces.end(), bottom, {}, &Place::top));
    // Parts that left the view are freed before any are asked for, so partFor can reuse them
    // instead of adding more.
    for (Part& part : logPartsList) {
        if (std::ranges::find(inView, part.line, &Place::line) == inView.end()) part.line = nullptr;
    }
    for (const Place& place : inView) partFor(place).view->object().layout.position.y = -place.top;
    for (Part& part : logPartsList) part.view->object().setActive(part.line != nullptr);
}

// The reference points into a vector and holds only until the next part is added.
CityChatViewBase::Part& CityChatViewBase::addPart() {
    auto& view = logPartsObject->instantiate<CityChatOneParts>(column());
    view.OnEnabledInitialize(view.life());
    return logPartsList.emplace_back(&view, nullptr);
}

CityChatViewBase::Part& CityChatViewBase::partFor(const Place& place) {
    auto found = std::ranges::find(logPartsList, place.line, &Part::line);
    if (found != logPartsList.end()) return *found;
    found = std::ranges::find_if(logPartsList, [](const Part& part) { return !part.line; });
    Part& part = found != logPartsList.end() ? *found : addPart();
    part.line = place.line;
    part.view->object().setActive(true);
    ChatManager::chatMessegeData message = ChatManager::ParseMessage(*place.line);
    // An author without a known favourite gets the usual face, not that of the line before.
    std::string icon =
        message.iconid.empty() ? poolOf<CharacterQueries>().getIconAssetID(0) : message.iconid;
    part.view->UpdateContent(message.type, AppDefine::GetResourceURL_VessamorIconByAssetID(icon),
                             message);
    return part;
}

}  // namespace game
