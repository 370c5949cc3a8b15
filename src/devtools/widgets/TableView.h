#pragma once

#include <deque>
#include <vector>

#include "base/Game.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/ui/Button.h"
#include "engine/ui/Scroll.h"
#include "shell/widgets/Object2D.h"

// A list of rows of varying height that has objects only for those in sight. Derive from
// TableView<Item> and TableViewCell<Item>, and make both known with registerTable:
//     <MyTable cellTemplate="Row" clip="true"><Box anchor="stretch-x top"/></MyTable>
//     <Template id="Row"><MyCell anchor="stretch-x top" height="60">...</MyCell></Template>
namespace game::UILibrary {

class TableViewBase;

// A row. Its places are in the content's space, where rows lie below 0.
class TableViewCellBase : public Object2D {
public:
    int DataIndex = 0;
    Ref<TableViewBase> tableView;

    virtual void OnPointerClick(const Touch&);

    float Height() const { return object().size().y; }
    void setHeight(float height) { object().setHeight(height); }
    Vec2 Top() const { return object().layout.position + Vec2{0, rect().top()}; }
    void setTop(Vec2 top) { object().layout.position = top - Vec2{0, rect().top()}; }
    Vec2 Bottom() const { return object().layout.position + Vec2{0, rect().y}; }
    void setBottom(Vec2 bottom) { object().layout.position = bottom - Vec2{0, rect().y}; }
};

template <class Item>
class TableViewCell : public TableViewCellBase {
public:
    virtual void UpdateContent(const Item&) {}
};

// All of a table that doesn't depend on what its rows show. It stands beside a ScrollView.
class TableViewBase : public Object2D {
public:
    Border padding, visibleRectPadding;
    float spacingHeight = 4;
    TemplatePtr cellTemplate;

    virtual void Start() { UpdateContentSize(); }
    virtual float CellHeightAtIndex(int) const { return 0; }  // above 0 in a table with rows
    virtual void OnClickAtIndex(int, TableViewCellBase&) {}

    void onStart() override { Start(); }
    void onLateUpdate(const Tick&) override { OnScrollPosChanged(scrollRect().position()); }

protected:
    void UpdateContents();  // after the data has changed

private:
    virtual int count() const = 0;
    virtual void show(TableViewCellBase& cell, int index) const = 0;

    ScrollView& scrollRect();
    Object& content();
    void OnScrollPosChanged(Vec2 position);
    void UpdateContentSize();
    void UpdateVisibleRect();
    TableViewCellBase& CreateCellForIndex(int index);
    void UpdateCellForIndex(TableViewCellBase& cell, int index) const;
    void createFirstCell();
    void follow(TableViewCellBase& cell, const TableViewCellBase& above) const;
    void FillVisibleRectWithCells();
    void ReuseCells(int direction);
    float visibleBottom() const { return visibleRect.y - visibleRect.h; }

    std::deque<TableViewCellBase*> cells;  // from the top; those beyond the data are hidden
    Ref<ScrollView> _scrollRect;
    Rect visibleRect;  // y is its upper edge
    Vec2 prevScrollPos;
};

template <class Item>
class TableView : public TableViewBase {
protected:
    std::vector<Item> tableData;

private:
    int count() const override { return static_cast<int>(tableData.size()); }
    void show(TableViewCellBase& cell, int index) const override {
        dynamic_cast<TableViewCell<Item>&>(cell).UpdateContent(tableData[index]);
    }
};

// Gives the table's registration, for attributes of its own.
template <class Table, class Cell>
Registration<Table> registerTable(LayoutLoader& layouts, const char* table, const char* cell) {
    layouts.registerWidget<Cell>(cell).template with<TouchArea>();
    return layouts.registerWidget<Table>(table)
        .template with<ScrollView>()
        .attribute("cellTemplate", &Table::cellTemplate)
        .attribute("padding", &Table::padding)
        .attribute("visibleRectPadding", &Table::visibleRectPadding)
        .attribute("spacingHeight", &Table::spacingHeight);
}

}  // namespace game::UILibrary
