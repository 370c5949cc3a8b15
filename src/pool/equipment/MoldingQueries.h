#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {
namespace data {
struct SD_Equip;
}
class Equip_CompareValuesAll;

// The lottery that takes buildings as material. It tells those that are better than what teams
// wear; without `upperpower` to compare with, none is.
class MoldingQueries : public virtual PoolCore {
public:
    // What the warehouse holds of these rarities, which count from 1: the weakest first, but after
    // all others those that are better.
    std::vector<std::shared_ptr<data::equiprec>> getEquipOmikujiList(
        const std::array<bool, 8>& flags, const Equip_CompareValuesAll* upperpower) const;
    // No ranks are left out so far.
    std::vector<std::shared_ptr<data::equiprec>> getEquipOmikujiListWithRankFilter(
        const std::array<bool, 8>& flags, const Equip_CompareValuesAll* upperpower) const {
        return getEquipOmikujiList(flags, upperpower);
    }
    // The equip ids of those in `list` that aren't better.
    std::vector<std::string> ChooseOmikujiEquipIDListUpperCheck(
        const std::vector<std::shared_ptr<data::equiprec>>& list,
        const Equip_CompareValuesAll* upperpower) const;
    // For a player of level `plvl`.
    static bool CheckUpperEquip(const data::SD_Equip* detailData,
                                const Equip_CompareValuesAll* upperpower, int32_t plvl);
    bool CheckUpperEquipByEquiprec(const data::equiprec& chkequip,
                                   const Equip_CompareValuesAll* upperpower, int32_t plvl) const;

    // --- what the lottery gave ---
    const std::vector<data::anyreward>& getEquipOmikujiGetEquipList() const;
    int32_t getEquipOmikujiGetCoin() const;
    int32_t getEquipOmikujiResultType() const;  // 1 to 5

    // What a character says when the lottery opens, and about what it gave.
    std::string getClaftSerifOpen(int32_t characterId) const;
    std::string getClaftSerifResult(int32_t characterId, int32_t resulttype) const;
};

}  // namespace game
