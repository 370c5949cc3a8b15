#include "battle_view/log/AutoLog.h"

#include <stdexcept>

#include "battle_view/BattleTemplates.h"

namespace game {
namespace {

// The column parts the entries. A tag may close after the break.
std::string withoutLastBreak(std::string text) {
    size_t at = text.rfind('\n');
    if (text.ends_with('\n') || text.ends_with("\n</color>")) text.erase(at, 1);
    return text;
}

}  // namespace

Routine<> AutoLog::UpdateLogContents(std::string text) {
    if (!scrollLogObj) {
        TemplatePtr loaded = co_await loadBattleTemplate("ScrollLog");
        if (!loaded) throw std::runtime_error("the log of the live has no lines");
        scrollLogObj = loaded;
    }
    float value = scrolledBack();
    textObjArray.push_back(CreateInstance(text));
    UpdateScrollPosition(value);
    if (textObjArray.size() <= MAX_COLUMN_VALUE) co_return;

    co_await frames(1);
    value = scrolledBack();
    dropOldest();
    UpdateScrollPosition(value);
}

// The other lines stay where the player is reading them.
void AutoLog::dropOldest() {
    Object& oldest = textObjArray.front()->object();
    parentObj->object().layout.position.y -= oldest.size().y + parentObj->gap.y;
    oldest.destroy();
    textObjArray.pop_front();
}

Label* AutoLog::CreateInstance(const std::string& text) {
    Object& list = parentObj->object();
    Label& line = Binder::as<Label>("ScrollLog", &scrollLogObj->instantiate(list));
    line.setText(withoutLastBreak(text));
    // Once: the column would set the text of every line anew in every frame.
    line.object().setHeight(line.preferredHeight(list.size().x));
    return &line;
}

float AutoLog::scrolledBack() const {
    ScrollView& view = *scrollbar->view;
    return view.visiblePart().y < 1 ? view.position().y : 0;
}

void AutoLog::UpdateScrollPosition(float value) {
    parentObj->arrange();
    if (value <= 0.1f) scrollbar->view->setPosition({0, 0});
}

}  // namespace game
