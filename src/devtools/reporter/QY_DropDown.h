#pragma once

#include "base/helpers/EnumUtils.h"
#include "devtools/widgets/DropDown.h"

namespace game::QY {

// The tracker's numbers; their names are all that the client knows of them.
enum class Tracker : int32_t {};
enum class Status : int32_t {};
enum class Priority : int32_t {};
enum class AssignedTo : int32_t {};
enum class Category : int32_t {};
enum class FixedVersion : int32_t {};
const EnumNames<Tracker>& enumNames(Tracker);
const EnumNames<Status>& enumNames(Status);
const EnumNames<Priority>& enumNames(Priority);
const EnumNames<AssignedTo>& enumNames(AssignedTo);
const EnumNames<Category>& enumNames(Category);
const EnumNames<FixedVersion>& enumNames(FixedVersion);

enum class ParamType { Tracker, Status, Priority, AssignedTo, Category, FixedVersion };

// Offers the values of one of them.
class QY_DropDown : public DropDown {
public:
    ParamType type = ParamType::Tracker;

    void onBuilt(Object&) override { InitializeOptionList(); }
    void InitializeOptionList();
    void SetScrollPosition();

private:
    Object& CreateDropdownList(const Template& layout) override;
    void DestroyDropdownList(Object& list) override;

    Ref<Object> copyObject;  // the list, while it is open
    Bag mScrolling;
};

}  // namespace game::QY
