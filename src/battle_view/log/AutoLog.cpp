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
    textObjArray.front()->object().destroy();
    textObjArray.pop_front();
    UpdateScrollPosition(value);
}

Label* AutoLog::CreateInstance(const std::string& text) {
    Label& line = Binder::as<Label>("ScrollLog", &scrollLogObj->instantiate(*parentObj));
    line.setText(withoutLastBreak(text));
    return &line;
}

float AutoLog::scrolledBack() const {
    ScrollView& view = *scrollbar->view;
    return view.visiblePart().y < 1 ? view.position().y : 0;
}

void AutoLog::UpdateScrollPosition(float value) {
    if (value > 0.1f) return;
    parentObj->get<Group>()->arrange();
    scrollbar->view->setPosition({0, 0});
}

}  // namespace game
