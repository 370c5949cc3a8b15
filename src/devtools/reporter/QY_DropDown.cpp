/*
 * Fills a drop-down with the names of one tracker field and scrolls its opened list to the chosen
 * row. Each enum has its own table of names, and an option's position is its position in that
 * table, not the tracker's number. Opening the list schedules SetScrollPosition, and closing it
 * drops what is still scheduled.
 */
#include "devtools/reporter/QY_DropDown.h"

#include <algorithm>

#include "engine/ui/Scroll.h"

namespace game::QY {
namespace {

template <class Enum>
const EnumNames<Enum>& named(std::initializer_list<std::pair<int, const char*>> members) {
    // Each Enum has its own static, filled at the first call; later calls return the same table.
    static EnumNames<Enum> names;
    if (names.empty()) {
        for (auto [value, name] : members) names.emplace_back(static_cast<Enum>(value), name);
    }
    return names;
}

template <class Enum>
std::vector<std::string> namesOf() {
    std::vector<std::string> names;
    for (const auto& [value, name] : enumNames(Enum{})) names.push_back(name);
    return names;
}

}  // namespace

// clang-format off
const EnumNames<Tracker>& enumNames(Tracker) {
    return named<Tracker>({{1, "バグ"}, {2, "機能"}, {3, "サポート"}, {4, "作業"}, {5, "親チケット"},
                           {6, "提案要望"}, {7, "仕様"}, {8, "ログ"}});
}
const EnumNames<Status>& enumNames(Status) {
    // The numbers have gaps, so a position is no number: option 2, counted from 0, has number 4.
    return named<Status>({{1, "新規"}, {2, "進行中"}, {4, "フィードバック"}, {5, "終了"}, {7, "確認待ち"},
                          {8, "確認OK"}, {9, "マージ待ち"}, {10, "見積もりまで完了"}, {12, "調査待ち"}});
}
const EnumNames<Priority>& enumNames(Priority) {
    return named<Priority>({{1, "低め"}, {2, "通常"}, {3, "高め"}, {4, "急いで"}, {5, "今すぐ"}});
}
const EnumNames<AssignedTo>& enumNames(AssignedTo) {
    return named<AssignedTo>({{1, "管理者"}, {21, "企画担当"}, {39, "開発担当"}, {63, "検証担当"}});
}
const EnumNames<Category>& enumNames(Category) {
    return named<Category>({{31, "仕様検討"}, {32, "デザイン検討"}, {33, "バグ"}, {34, "実装作業"}});
}
const EnumNames<FixedVersion>& enumNames(FixedVersion) {
    return named<FixedVersion>({{92, "開発"}});
}
// clang-format on

void QY_DropDown::InitializeOptionList() {
    // In the order of ParamType, whose value is the index; a type beyond the table gets no
    // options.
    constexpr std::vector<std::string> (*kNames[])() = {namesOf<Tracker>,  namesOf<Status>,
                                                        namesOf<Priority>, namesOf<AssignedTo>,
                                                        namesOf<Category>, namesOf<FixedVersion>};
    auto index = static_cast<size_t>(type);
    setOptions(index < std::size(kNames) ? kNames[index]() : std::vector<std::string>());
}

Object& QY_DropDown::CreateDropdownList(const Template& layout) {
    afterUnscaled(mScrolling, 0.1, [this] { SetScrollPosition(); });
    copyObject = &DropDown::CreateDropdownList(layout);
    copyObject->find<ScrollView>()->toTop();
    return *copyObject;
}

void QY_DropDown::DestroyDropdownList(Object& list) {
    // Comes before the list goes, or closing within the delay would leave SetScrollPosition to run
    // without one.
    mScrolling.clear();
    DropDown::DestroyDropdownList(list);
}

void QY_DropDown::SetScrollPosition() {
    if (!copyObject) return logError("Instance is Null");
    auto& view = *copyObject->find<ScrollView>();
    auto chosen = static_cast<size_t>(value());
    // A negative value turns into a huge size_t and ends here too.
    if (chosen >= view.content->childCount()) return logError("targetObject isNull");
    float lowerEdge = static_cast<float>(chosen + 1) * view.content->child(chosen).size().y;
    if (lowerEdge < view.object().size().y) return;
    // Position 1 is the top and 0 the bottom, and rows are taken to be equally high. With 9 rows
    // of 40 in a view of 200, row 7 ends at 320 of 360, which gives about 0.11; row 2 ends at 120
    // and leaves the list at its top.
    view.setPosition({0, std::clamp(1 - lowerEdge / view.content->size().y, 0.f, 1.f)});
}

}  // namespace game::QY
