#pragma once

#include "equipment/warehouse/StockGrid.h"

// The four tabs of the warehouse. Each fills itself from the pool.
namespace game {

// It stays where she has scrolled it while it holds the same, for each live tells of the warehouse.
class SoukoList : public StockList {
protected:
    void show(std::vector<StockCellData> rows);
};

class SoukoEquipListScript : public SoukoList {
public:
    void DataListUpdate();
};

class SoukoSetPartsListScript : public SoukoList {
public:
    void DataListUpdate();
};

class SoukoJuwelListScript : public SoukoList {
public:
    void DataListUpdate();
};

class SoukoItemListScript : public SoukoList {
public:
    void DataListUpdate();
};

}  // namespace game
