/*
 * Picks the voice line for a level-up or an awakening, and fills the picture book with lines,
 * titles and unlock texts. The pickers scan the voice table and look at a line's first condition
 * only, through firstOf. The picture book goes through all release conditions instead: isMet
 * judges each against the state of the player and the character, and describe puts each into
 * words. Both get the month from monthAfterRelease, so the date shown is the date tested. Locked
 * lines stay in the list, marked as not released.
 */
#include "pool/characters/VoiceQueries.h"

#include <algorithm>

#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using Condition = data::SD_Voice_release_conditions;
using Measured = voice_value_DEF;

// A line belongs to the moment that its first condition names.
const Condition* firstOf(const std::vector<Condition>& conditions, int32_t measured) {
    // A line without conditions, or with this kind further down, gives null. The pointer leads
    // into the caller's vector and is good only as long as that is unchanged.
    bool isMeant = !conditions.empty() && conditions[0].value == measured;
    return isMeant ? &conditions[0] : nullptr;
}

// The day on which the month begins that a line waits for: in the year when the character came, or
// in the next one if the month was over.
std::chrono::year_month_day monthAfterRelease(const data::SD_Agent& agent, int32_t month) {
    using namespace std::chrono;
    // The date is read in Japanese time, so a release near midnight belongs to the month that it
    // has there.
    year_month_day release(floor<days>(PoolCore::getTimeInJapan(agent.release_date)));
    // The release month itself isn't over: for a release in mid-October, month 10 gives October 1
    // of the same year, which lies before the release.
    bool isOver = month < static_cast<int32_t>(static_cast<unsigned>(release.month()));
    // A release in October and month 3 give January 1 plus one year and two months, so March 1 of
    // the next year. On the first of a month each sum is a real date.
    return release.year() / January / 1 + years(isOver) + months(month - 1);
}

bool isMet(const DataPoolManager& pool, const Condition& condition, const data::agentrec& agent,
           const data::SD_Agent& row, const data::SD_Agent_detail& detail) {
    // The cases below fill in the measured side, and two replace the goal as well. A kind outside
    // them is judged as 0 against its own goal.
    int64_t measured = 0, goal = condition.goal;
    switch (condition.value) {
        case Measured::PC_RANK:
            measured = pool.getPlayerLevel();
            break;
        case Measured::AGENT_LEVEL:
            measured = agent.level;
            break;
        case Measured::AGENT_AWAKEN:
            measured = agent.awaken;
            break;
        case Measured::MONTHLY:
            // Both sides are ticks of Japanese local time, so with OVER the condition holds from
            // the moment the month begins there.
            measured = pool.getTicks(pool.getNowTimeInJapan());
            goal = pool.getTicks(std::chrono::local_days(monthAfterRelease(row, condition.goal)));
            break;
        case Measured::BIRTHDAY:
            measured = pool.getNowUnixTime();
            // The goal comes from the character's detail row, and the condition's own goal isn't
            // used.
            goal = detail.birthday_value;
            break;
        default:
            break;
    }
    switch (condition.judge) {
        case voice_judge_DEF::EQUAL:
            return measured == goal;
        case voice_judge_DEF::OVER:
            // OVER includes the goal and UNDER doesn't: level 10 passes OVER 10 and fails UNDER
            // 10.
            return measured >= goal;
        case voice_judge_DEF::UNDER:
            return measured < goal;
        default:
            // Any other judge counts as met, so it can't keep a line locked.
            return true;
    }
}

std::string describe(const Condition& condition, const data::SD_Agent& row,
                     const data::SD_Agent_detail& detail) {
    const TextManager& texts = TextManager::instance();
    switch (condition.value) {
        case Measured::PC_RANK:
            return texts.GetConbineText("VOICE_RELEASED_RANK_V", {condition.goal});
        case Measured::AGENT_LEVEL:
            return texts.GetConbineText("VOICE_RELEASED_LEVEL_V", {condition.goal});
        case Measured::AGENT_AWAKEN:
            return texts.GetConbineText("VOICE_RELEASED_AWAKEN_V", {condition.goal});
        case Measured::MONTHLY: {
            // The condition holds just a month; the year in the text follows from when she was
            // released.
            auto day = monthAfterRelease(row, condition.goal);
            return texts.GetConbineText("VOICE_RELEASED_MONTHLY_LOGIN_V",
                                        {static_cast<int>(day.year()), condition.goal});
        }
        case Measured::BIRTHDAY: {
            // The birthday is split into year, month and day in Japanese time, as the release date
            // is.
            std::chrono::year_month_day day(std::chrono::floor<std::chrono::days>(
                PoolCore::getTimeInJapan(detail.birthday_value)));
            return texts.GetConbineText(
                "VOICE_RELEASED_BIRTHDAY_LOGIN_V",
                {static_cast<int>(day.year()), static_cast<unsigned>(day.month()),
                 static_cast<unsigned>(day.day())});
        }
        default:
            // getVoiceReleasedConditionTexts adds no line for an empty text.
            return "";
    }
}

}  // namespace

// --- the line for a moment ---

int32_t VoiceQueries::getAgentLevelUpVoiceId(int32_t level) const {
    int32_t id = 0, highest = 0;
    for (const data::SD_Voice& voice : getSDPoolAll().voice) {
        const Condition* levelUp = firstOf(voice.play_conditions, Measured::AGENT_LEVEL_UP);
        // Keeps the highest goal that the level has reached: with lines for 10, 20 and 50, level
        // 30 gets the one for 20. Of equal goals the first in the table stays. The test of id lets
        // the first match in even if its goal is 0.
        if (!levelUp || levelUp->goal > level || (id != 0 && levelUp->goal <= highest)) continue;
        id = voice.ID;
        highest = levelUp->goal;
    }
    return id;
}

int32_t VoiceQueries::getAgentAwakenVoiceId(int32_t awaken) const {
    for (const data::SD_Voice& voice : getSDPoolAll().voice) {
        const Condition* awakening = firstOf(voice.play_conditions, Measured::AGENT_AWAKEN);
        // The match is exact, unlike for level-ups: with lines for 1 and 3, an awakening to 2 has
        // none.
        if (awakening && awakening->goal == awaken) return voice.ID;
    }
    return 0;
}

int32_t VoiceQueries::getAgentAwakenReleasedVoiceId(int32_t awaken) const {
    for (const data::SD_Voice& voice : getSDPoolAll().voice) {
        const Condition* awakening = firstOf(voice.release_conditions, Measured::AGENT_AWAKEN);
        // Only a line without play conditions counts, so this never returns one that
        // getAgentAwakenVoiceId could.
        if (voice.play_conditions.empty() && awakening && awakening->goal == awaken)
            return voice.ID;
    }
    return 0;
}

std::string VoiceQueries::getVoiceTitle(int32_t agentDataId, int32_t voiceId) const {
    const data::SD_Voice* voice = masterRow<&data::SD_root::voice>(voiceId);
    const data::SD_Agent_detail* detail = all().getSDAgentDetailData(agentDataId);
    if (!voice || !detail) return "";
    if (voice->name_type == voice_name_type_DEF::UNIQUE) {
        // A unique line without an entry for this character falls through to the shared name.
        auto own = std::ranges::find(detail->unique_voice, voiceId,
                                     &data::SD_Agent_detail_unique_voice::id);
        if (own != detail->unique_voice.end()) return own->name;
    }
    return voice->name;
}

// --- the picture book ---

bool VoiceQueries::isListUpVessamorInPictureBook(int32_t dataId) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    // Both master rows are needed, but not a record of the player's, so characters still to be won
    // are listed too.
    return row && all().getSDAgentDetailData(dataId) && row->release_date <= getNowUnixTime();
}

int32_t VoiceQueries::getPictureBookVessamorNum() const {
    return static_cast<int32_t>(std::ranges::count_if(
        getSDPoolAll().agent,
        [&](const data::SD_Agent& row) { return isListUpVessamorInPictureBook(row.ID); }));
}

std::vector<data_VessamorPictureBookVoiceData> VoiceQueries::getVessamorPictureBookVoiceDataList(
    int32_t dataId) const {
    std::vector<data_VessamorPictureBookVoiceData> list;
    if (!all().getAgentrecData(dataId) || !all().getSDAgentDetailData(dataId)) return list;
    for (const data::SD_Voice& voice : getSDPoolAll().voice) {
        if (voice.is_book == 0) continue;
        list.push_back({voice.ID, getVoiceTitle(dataId, voice.ID),
                        getVoiceReleasedConditionTexts(dataId, voice.ID),
                        isReleasedPictureBookVoice(dataId, voice.ID)});
    }
    return list;
}

bool VoiceQueries::isReleasedPictureBookVoice(int32_t dataId, int32_t voiceId) const {
    const auto& agent = all().getAgentrecData(dataId);
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    const data::SD_Agent_detail* detail = all().getSDAgentDetailData(dataId);
    const data::SD_Voice* voice = masterRow<&data::SD_root::voice>(voiceId);
    if (!agent || !row || !detail || !voice || voice->is_book == 0) return false;
    // A line without release conditions is open at once, since all_of is true for an empty list.
    return std::ranges::all_of(voice->release_conditions, [&](const Condition& condition) {
        return isMet(all(), condition, *agent, *row, *detail);
    });
}

std::string VoiceQueries::getVoiceReleasedConditionTexts(int32_t dataId, int32_t voiceId) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    const data::SD_Agent_detail* detail = all().getSDAgentDetailData(dataId);
    const data::SD_Voice* voice = masterRow<&data::SD_root::voice>(voiceId);
    std::string lines;
    // The player's record isn't asked for, so the texts are also there for a character not owned
    // yet.
    if (!row || !detail || !voice || voice->is_book == 0) return lines;
    for (const Condition& condition : voice->release_conditions) {
        std::string line = describe(condition, *row, *detail);
        // The break goes only between two texts that aren't empty: "A", "" and "B" become two
        // lines, with no blank one between.
        if (!lines.empty() && !line.empty()) lines += '\n';
        lines += line;
    }
    return lines;
}

}  // namespace game
