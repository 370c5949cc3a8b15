/*
 * Registers the screens and dialogs of the warehouse and the lottery, then their lists, each with
 * the cell type that it shows, and loads the style for their widgets.
 */
#include "equipment/warehouse/Warehouse.h"

#include "equipment/Screens.h"
#include "shell/Feature.h"
#include "shell/lists/ListWidgets.h"

namespace game {

void installWarehouse(const Feature& feature) {
    SCREEN(ScreenCitySouko);
    SCREEN(DialogEquipPartsCombineSelect);
    SCREEN(DialogEquipPartsCombineConfirm);
    SCREEN(DialogEquipPartsCombineComplete);
    SCREEN(DialogJewelCombineSelect);
    SCREEN(DialogJewelCombineConfirm);
    SCREEN(DialogJewelCombineComplete);
    SCREEN(DialogEquipPartsSellSelect);
    SCREEN(DialogEquipPartsChangeSellNumber);
    SCREEN(DialogEquipPartsSellConfirm);
    SCREEN(DialogEquipPartsBulkSell);
    SCREEN(DialogEquipPartsBulkSellConfirm);
    SCREEN(ScreenEquipOmikuji);
    SCREEN(DialogEquipIkkatuTyuuzou);
    SCREEN(ScreenEquipOmikujiResult);

    LayoutLoader& layouts = feature.layouts;
// The class name is also passed on as text, so renaming a list class changes the name under which
// it is registered.
#define STOCK_LIST(List) registerList<List, StockCell>(layouts, #List)
    STOCK_LIST(SoukoEquipListScript);
    STOCK_LIST(SoukoSetPartsListScript);
    STOCK_LIST(SoukoJuwelListScript);
    STOCK_LIST(SoukoItemListScript);
    STOCK_LIST(EquipPartsCombineItemListScript);
    STOCK_LIST(JewelCombineItemListScript);
    STOCK_LIST(EquipPartsSellItemListScript);
    STOCK_LIST(EquipPartsBulkSellItemListScript);
    STOCK_LIST(OmikujiGetItemList);
#undef STOCK_LIST
    // Registered without the macro, since its rows are shown by OmikujiItemCell instead of
    // StockCell.
    registerList<OmikujiItemList, OmikujiItemCell>(layouts, "OmikujiItemList");
    layouts.loadStyle("layouts/WarehouseWidgets.xml");
}

}  // namespace game
