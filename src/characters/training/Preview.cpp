/*
 * Supplies the level text, the rows of status before and after, and the experience span that the
 * previews draw.
 */
#include "characters/training/Preview.h"

#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterData.h"
#include "shell/text/TextManager.h"

namespace game {

std::string levelText(int32_t level) {
    return TextManager::instance().Get("LV") + std::to_string(level);
}

void showStatusChange(const StatusRows& rows, const data_VessamorStatus& before,
                      const data_VessamorStatus& after, bool isUp) {
    for (const StatusRows::Row& row : rows.rows()) {
        row.cell[0]->SetValue(valueOf(before, row.id), true);
        row.cell[1]->SetValue(valueOf(after, row.id), true);
        row.cell[1]->SetColor(previewColor(isUp));
        row.cell[1]->SetUpIcon(isUp);
    }
}

LevelSpan::LevelSpan(int32_t level) {
    constexpr int32_t kHighest = 100;
    const auto& pool = poolOf<PlayerQueries>();
    auto beginOf = [&](int32_t of) {
        const data::SD_Explevel* row = pool.getSDExpLevel(of);
        return row ? valueAt(row->sumexp, 0) : 0;
    };
    // At level 100, or where no row follows, next stays at level; low and high are then equal and
    // the span is empty.
    next = level < kHighest && pool.getSDExpLevel(level + 1) ? level + 1 : level;
    low = beginOf(level);
    high = beginOf(next);
}

// Check isEmpty first, as the span's width is the divisor. From 1000 to 1400, 1100 gives 0.25;
// experience outside the span is clamped to 0 or 1.
float LevelSpan::share(int64_t exp) const {
    return std::clamp(static_cast<float>(exp - low) / static_cast<float>(high - low), 0.f, 1.f);
}

}  // namespace game
