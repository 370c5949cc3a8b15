#pragma once

#include "equipment/warehouse/StockGrid.h"

// The four tabs of the warehouse. Each fills itself from the pool.
namespace game {

class SoukoEquipListScript : public StockList {
public:
    void DataListUpdate();
};

class SoukoSetPartsListScript : public StockList {
public:
    void DataListUpdate();
};

class SoukoJuwelListScript : public StockList {
public:
    void DataListUpdate();
};

class SoukoItemListScript : public StockList {
public:
    void DataListUpdate();
};

}  // namespace game
