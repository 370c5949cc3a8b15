/*
 * Lets the player tick rarities for the molding lottery, starting from the stored flags. Taps
 * change only rankflags and the marks drawn from it; decide() stores the flags, publishes them and
 * closes, while closing or cancelling drops the changes.
 */
#include "equipment/molding/DialogEquipIkkatuTyuuzou.h"

#include "base/settings/SettingSaveData.h"
#include "equipment/molding/MoldingEvents.h"
#include "pool/player/SettingQueries.h"

namespace game {

void DialogEquipIkkatuTyuuzou::OnEnabledScreen() {
    rankflags = poolOf<SettingQueries>().getIkkatuTyuuzouSettingFlags();
    closeWith({Button_Close, Button_Cancel});
    Button_Decide->onClick(shown(), [this] { decide(); });
    Button_AllSelect->onClick(shown(), [this] { selectAll(); });
    for (size_t rank = N; rank < COUNTMAX; ++rank) {
        Button_Rank[rank]->onClick(shown(), [this, rank] {
            rankflags[rank] = !rankflags[rank];
            showMarks();
        });
    }
    showMarks();
}

void DialogEquipIkkatuTyuuzou::selectAll() {
    // With three of the eight on, all go on; only when all eight are on do they all go off.
    rankflags.fill(!std::ranges::all_of(rankflags, std::identity()));
    showMarks();
}

void DialogEquipIkkatuTyuuzou::showMarks() {
    for (size_t rank = N; rank < COUNTMAX; ++rank) CheckMark_Rank[rank]->setActive(rankflags[rank]);
}

void DialogEquipIkkatuTyuuzou::decide() {
    // Stored before the event goes out, so that a listener who reads the settings finds the new
    // flags.
    SettingSaveData::SaveCraftFilterByList(rankflags);
    publish(IkkatuTyuuzouResutEvent{rankflags});
    close();
}

}  // namespace game
