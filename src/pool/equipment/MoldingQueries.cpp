/*
 * Sorts and sifts the buildings in stock for a lottery, then gives out its result and the lines
 * that a character says with it. Both the order of the list and the choice of ids from it rest on
 * CheckUpperEquip, which asks the comparison that the caller passes in. The result is read from
 * moldings in the pool, with fixed defaults while there is none.
 */
#include "pool/equipment/MoldingQueries.h"

#include <tuple>

#include "pool/core/SortByKey.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/ItemRecords.h"

namespace game {
namespace {

// Line `place` of hers, with "\n" where it breaks.
std::string lineOf(const data::SD_Agent_detail* detail, int32_t place) {
    auto index = static_cast<size_t>(place);
    if (!detail || place < 0 || index >= detail->claft_serif.size()) return "";
    std::string line = detail->claft_serif[index];
    // The master text has a backslash and an n as two characters. Each pair shrinks to one line
    // break, and the search goes on from there.
    for (size_t at = 0; (at = line.find("\\n", at)) != std::string::npos;)
        line.replace(at, 2, 1, '\n');
    return line;
}

}  // namespace

std::vector<std::shared_ptr<data::equiprec>> MoldingQueries::getEquipOmikujiList(
    const std::array<bool, 8>& flags, const Equip_CompareValuesAll* upperpower) const {
    std::vector<std::shared_ptr<data::equiprec>> list;
    for (const auto& equip : all().getSoukoEquipAll()) {
        // Rarity 1 reads flags[0] and rarity 8 reads flags[7]; 0 wraps around to a huge number and
        // fails the range check.
        auto place = static_cast<size_t>(all().getSDEquipData(equip->data_id)->rarity) - 1;
        if (place < flags.size() && flags[place]) list.push_back(equip);
    }
    sortByKey(list, [&](const auto& equip) {
        const data::SD_Equip* row = all().getSDEquipData(equip->data_id);
        // false sorts before true, which puts the better buildings last whatever their rarity; ID
        // settles the order among equals.
        return std::tuple(CheckUpperEquip(row, upperpower, all().getPlayerLevel()), row->rarity,
                          row->total_power, row->ID);
    });
    return list;
}

std::vector<std::string> MoldingQueries::ChooseOmikujiEquipIDListUpperCheck(
    const std::vector<std::shared_ptr<data::equiprec>>& list,
    const Equip_CompareValuesAll* upperpower) const {
    std::vector<std::string> ids;
    for (const auto& equip : list) {
        if (!CheckUpperEquipByEquiprec(*equip, upperpower, all().getPlayerLevel())) {
            ids.push_back(equip->equip_id);
        }
    }
    return ids;
}

bool MoldingQueries::CheckUpperEquip(const data::SD_Equip* detailData,
                                     const Equip_CompareValuesAll* upperpower, int32_t plvl) {
    return detailData && upperpower && upperpower->CheckUpperByData(*detailData, plvl);
}

bool MoldingQueries::CheckUpperEquipByEquiprec(const data::equiprec& chkequip,
                                               const Equip_CompareValuesAll* upperpower,
                                               int32_t plvl) const {
    return CheckUpperEquip(all().getSDEquipData(chkequip.data_id), upperpower, plvl);
}

// --- what the lottery gave ---

const std::vector<data::anyreward>& MoldingQueries::getEquipOmikujiGetEquipList() const {
    static const std::vector<data::anyreward> none;
    const auto& moldings = getPoolResult().moldings;
    return moldings ? moldings->get_resource : none;
}

int32_t MoldingQueries::getEquipOmikujiGetCoin() const {
    const auto& moldings = getPoolResult().moldings;
    return moldings ? moldings->get_coin : 0;
}

int32_t MoldingQueries::getEquipOmikujiResultType() const {
    const auto& moldings = getPoolResult().moldings;
    // Without a result the type is 1, still one that getClaftSerifResult can turn into the place
    // of a line.
    return moldings ? moldings->revelation : 1;
}

std::string MoldingQueries::getClaftSerifOpen(int32_t characterId) const {
    return lineOf(all().getSDAgentDetailData(characterId), 0);
}

std::string MoldingQueries::getClaftSerifResult(int32_t characterId, int32_t resulttype) const {
    return lineOf(all().getSDAgentDetailData(characterId), 6 - resulttype);
}

}  // namespace game
