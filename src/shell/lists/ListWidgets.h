#pragma once

#include <type_traits>

#include "engine/layout/LayoutLoader.h"
#include "shell/lists/QmrListView.h"

namespace game {

// Makes lists, running texts, pictures and small animations known to the layouts. The styles
// and templates that go with them stand in ListWidgets.xml.
void registerListWidgets(LayoutLoader& layouts);

template <class List, class Cell>
List& addList(Object& object) {
    static_assert(
        std::is_base_of_v<QmrListViewCell<typename List::Data, typename List::Context>, Cell>);
    auto& list = object.add<List>();
    list.mMakeCell = [](const Template& cell, Object& parent) -> QmrListViewCellBase& {
        return cell.instantiate<Cell>(parent);
    };
    return list;
}

// Makes a list known as an element, with the class of its cells:
//
//     registerList<WorldListSelect, WorldListCell>(layouts, "WorldListSelect");
//
//     <WorldListSelect id="mWorldList" size="900 600" cell="Cell" interval="0 120"/>
//     <Template id="Cell"><Image style="row" size="860 108"> ... </Image></Template>
//
// A list that needs no class of its own is a QmrListView<WorldListCellData>.
template <class List, class Cell>
auto registerList(LayoutLoader& layouts, const std::string& name) {
    return layouts.registerWidget(name, &addList<List, Cell>).template extends<QmrListViewBase>();
}

}  // namespace game
