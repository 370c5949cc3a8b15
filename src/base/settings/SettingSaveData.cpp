/*
 * Turns lists of switches into stored numbers and back. The craft filter packs its switches into
 * the bits of one number, while each reminder has a key of its own, found by its position in the
 * table.
 */
#include "base/settings/SettingSaveData.h"

namespace game {
namespace {

const LocalNotificationSetting* findSwitch(int number) {
    const auto& all = SettingSaveData::localNotificationSettingList;
    // The sign is checked before the cast, which would turn a negative number into a huge index.
    return number >= 0 && number < static_cast<int>(all.size()) ? &all[static_cast<size_t>(number)]
                                                                : nullptr;
}

}  // namespace

void SettingSaveData::SaveCraftFilterByList(std::span<const bool> filter) {
    int bits = 0;
    // Entry i becomes bit i: on, off, on gives 1 + 4 = 5.
    for (size_t i = 0; i < filter.size(); ++i) bits |= filter[i] << i;
    SaveCraftFilter(bits);
}

std::array<bool, SettingSaveData::kCraftRanks> SettingSaveData::LoadCraftFilterList() {
    std::array<bool, kCraftRanks> filter;
    uint32_t bits = LoadCraftFilter();
    // The same order as when saving: 5 switches on the entries 0 and 2.
    for (size_t i = 0; i < filter.size(); ++i) filter[i] = bits >> i & 1;
    return filter;
}

void SettingSaveData::SaveLocalNotificationFlag(int flagnum, int setflag) {
    if (auto* found = findSwitch(flagnum)) save(found->savekey, setflag);
}

void SettingSaveData::SaveLocalNotificationFlagALL(std::span<const int> flags) {
    localPreferences().together([&] {
        for (size_t i = 0; i < flags.size(); ++i) {
            SaveLocalNotificationFlag(static_cast<int>(i), flags[i]);
        }
    });
}

int SettingSaveData::LoadLocalNotificationFlag(int flagnum) {
    auto* found = findSwitch(flagnum);
    return found ? load(found->savekey, found->firstset) : 0;
}

}  // namespace game
