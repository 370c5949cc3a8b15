#pragma once

namespace game {

enum SORT_ORDER { SORT_ORDER_ASCENDING, SORT_ORDER_DESCENDING };
enum VESSAMOR_SORT_TYPE {
    TYPE_ORDER_LEVEL,
    TYPE_ORDER_GETTIME,
    TYPE_ORDER_TOTALPOWER,
    TYPE_ORDER_GDP,
    TYPE_ORDER_AGRICULTURAL,
    TYPE_ORDER_INDUSTRY,
    TYPE_ORDER_COMMERCIAL,
    TYPE_ORDER_SATISFACTION,
    TYPE_ORDER_MIND,
    TYPE_ORDER_ATTRACTCUSTOMERS,
    TYPE_ORDER_ENDURANCE,
};

// Choices that screens share until the program ends.
struct TemporarilySaved {
    // How every list of characters is sorted.
    static inline SORT_ORDER SortOrder = SORT_ORDER_DESCENDING;
    static inline VESSAMOR_SORT_TYPE VessamorSortType = TYPE_ORDER_GETTIME;
    static inline bool smartbeatCreated = false;  // crash reports have been started
};

}  // namespace game
