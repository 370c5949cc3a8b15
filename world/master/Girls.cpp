// The girls: what they can do, what they say, their pieces, their landmarks and stories.
#include <array>
#include <chrono>

#include "master/Skills.h"
#include "master/Tables.h"

namespace world {
namespace {

// Awakenings are counted from 0 to 4, so the lists by awakening below have five values.
constexpr int kAwakenings = 4, kHeart = 40101;
// The rarity less 2 picks the row, which becomes awaken_piece_num. Its first number also serves as
// the piece_num of her item, so a change there reaches both.
constexpr std::array<int, 5> kPieces[] = {  // by rarity from 2
    {10, 10, 20, 30, 40},
    {20, 20, 30, 50, 80},
    {40, 40, 60, 90, 120},
    {80, 60, 90, 120, 160}};
constexpr std::array kGold = {0, 5000, 20000, 80000, 200000}, kCandies = {0, 5, 10, 20, 40};

json::array list(const auto& values) {
    return json::array(values.begin(), values.end());
}

// One row of the source, with its numbers read and checked once, and the IDs and asset names that
// follow from them. It refers to the row instead of holding it, so it mustn't outlive it.
struct Girl {
    explicit Girl(const json::value& row)
        : row(row),
          id(number(row, "ID")),
          rarity(number(row, "rarity", 2, 5)),
          strength(number(row, "strength", 1, 3)),
          talent(number(row, "talent", 1, 5)) {
        // Anything but digits may stand between the two numbers, and something must: "04-15" gives
        // 4 and 15, but "0415" is read as one number and refused. The year 2024 is a leap year,
        // which gives February its 29th day.
        if (std::sscanf(text(row, "birthday").c_str(), "%d%*[^0-9]%d", &month, &day) != 2 ||
            !isDay(2024, month, day))
            throw std::runtime_error(placeOf(row) +
                                     ": birthday must be a month and a day, such as 04-15");
    }
    std::string asset(const char* kind) const {
        return "10_" + fourDigits(id % 10000) + "_" + kind;
    }
    std::string voice(int number) const {
        return "16_" + fourDigits(id % 10000) + "_" + fourDigits(number);
    }
    std::string fullName() const {  // within a sentence
        std::string name = text(row, "name");
        std::erase(name, ' ');
        return name;
    }
    // The other IDs are built on this: 10005 has place 5, piece 11005, skill 15005, greatSkill
    // 15055 and landmark 29005. Places must stay at 50 or below, because the skill of place 51
    // would be 15051, the greatSkill of place 1.
    int place() const { return id % 1000; }  // 1 for the first one
    int piece() const { return 11000 + place(); }
    int skill() const { return 15000 + place(); }
    int greatSkill() const { return 15050 + place(); }
    int landmark() const { return 29000 + place(); }

    const json::value& row;
    int id, rarity, strength, talent, month = 1, day = 1;
};

// The values that a level 1 and a level 100 have, before any building. With the best of everything
// she about fills the camp's gauges, which end at 40,000.
json::object strengths(const Girl& girl, int awakening) {
    // Each awakening adds a quarter of the first value, so the fourth doubles it.
    auto grown = [&](int value) { return value * (4 + awakening) / 4; };
    // In rarity 5 the strong side has 4500 and the two weak ones 2500 each, before awakening.
    int strong = 2000 + 500 * girl.rarity, weak = 1250 + 250 * girl.rarity;
    int gdp = 4000 + 1000 * girl.rarity, skilled = 750 + 200 * girl.rarity;
    json::object row;
    auto put = [&](const char* low, const char* high, int value, bool isTalent) {
        // A talent is worth half as much again, and this comes before the growth. In rarity 5,
        // skilled is 1750, which a talent makes 2625 and four awakenings 5250; the low column then
        // gets 525.
        int most = grown(isTalent ? value * 3 / 2 : value);
        row[low] = most / 10;
        row[high] = most;
    };
    put("pmin_farm", "pmax_farm", girl.strength == 1 ? strong : weak, false);
    put("pmin_indu", "pmax_indu", girl.strength == 2 ? strong : weak, false);
    put("pmin_comm", "pmax_comm", girl.strength == 3 ? strong : weak, false);
    put("min_gdp", "max_gdp", gdp, girl.talent == 1);
    put("imin_off", "imax_off", skilled, girl.talent == 2);
    put("imin_def", "imax_def", skilled, girl.talent == 3);
    put("imin_sat", "imax_sat", skilled, girl.talent == 4);
    put("imin_men", "imax_men", skilled, girl.talent == 5);
    return row;
}

// Puts together her main row: the fixed columns first, then the strengths for every awakening. The
// lists skill_id and skill_lv belong together place by place, so a skill added to one needs its
// level in the other.
json::object agentOf(const Girl& girl, const Skills& skills) {
    json::object agent{
        {"ID", girl.id},
        {"name", cell(girl.row, "name")},
        {"has_landmark", girl.landmark()},
        {"awaken_candy", kHeart},
        {"awaken_piece", girl.piece()},
        {"awaken_candy_num", list(kCandies)},
        {"awaken_piece_num", list(kPieces[girl.rarity - 2])},
        {"awaken_gold_num", list(kGold)},
        {"grow_type", girl.place() % 2},
        {"grow_factor", 1.2},
        {"skill_id",
         {girl.skill(), skills.active(girl.place()), skills.passive(girl.place()),
          girl.greatSkill()}},
        {"skill_lv", {0, 1, 2, 4}},
        {"icon_asset_id", girl.asset("0401")},
        {"stand_gra_asset_id", girl.asset("0101")},
        {"full_gra_asset_id", girl.asset("0201")},
        {"hensei_gra_asset_id", girl.asset("0301")},
        {"scenario_gra_asset_id", girl.asset("0101")},
        {"scenario_bg_gra_asset_id", "20_0001_0001"},
        {"spine_id", fourDigits(girl.id % 10000)},
        {"skin_id", fourDigits(girl.id % 10000)},
        {"continent_id", 1 + girl.place() % 5},
        {"release_date", unixTime(2024, 4, 1)},
        {"rarity", girl.rarity},
        {"category", girl.strength},
        {"maxlevel", json::array(kAwakenings + 1, 100)},
    };
    json::array awakenings;
    // The end is included, so there are five entries, and the one at 0 is the girl before any
    // awakening.
    for (int count = 0; count <= kAwakenings; ++count) awakenings.push_back(strengths(girl, count));
    for (const char* column : {"min_gdp", "max_gdp", "pmin_farm", "pmin_indu", "pmin_comm",
                               "pmax_farm", "pmax_indu", "pmax_comm"}) {
        // These columns stand in the row itself too, with the values before awakening. They must
        // be copied before the list is moved away below. The other skills are found in the list
        // alone.
        agent[column] = awakenings[0].at(column);
    }
    agent["awaken"] = std::move(awakenings);
    return agent;
}

json::object detailOf(const Girl& girl) {
    using namespace std::chrono;
    // Days are counted from here, so 15 April 2024 becomes 45397.
    constexpr sys_days kFirstDay =
        std::chrono::year(1899) / 12 / 30;  // of spreadsheets, which wrote this once
    sys_days birthday = std::chrono::year(2024) / girl.month / girl.day;
    int height = number(girl.row, "height");
    // Birthdays are put into the twelve months from April 2024 on: 15 April falls in 2024, but 15
    // January in 2025.
    bool isBeforeSpring = girl.month < 4;
    const json::value& hello = cell(girl.row, "hello");
    const json::value& back = cell(girl.row, "welcome_back");
    // The weight isn't in the source but follows from the height in whole numbers: 160 gives 55 *
    // 9 / 10, which is 49.
    return {
        {"ID", girl.id},
        {"loginbonus_usable_chara", 1},
        {"usable_years_old", 0},
        {"normal_loginbonus_serif1", girl.voice(5)},
        {"normal_loginbonus_serif2", hello},
        {"normal_loginbonus_serif3", hello},
        {"comeback_loginbonus_serif1", girl.voice(6)},
        {"comeback_loginbonus_serif2", back},
        {"comeback_loginbonus_serif3", back},
        {"birthday_loginbonusserif", {"お祝いしてくれるんですか？　ありがとう、市長さん！"}},
        {"birthday_loginbonus_voice", {girl.voice(82)}},
        {"claft_serif",
         {cell(girl.row, "craft"), "これは……奇跡です！", "すごい！　大成功ですね！",
          "いい感じにできました！", "うん、悪くないですね。", "次は、もっとうまくいきますよ。"}},
        {"profile_name", cell(girl.row, "name")},
        {"birthday", std::to_string(girl.month) + "月" + std::to_string(girl.day) + "日"},
        {"Illustrator", "ひだまり工房"},
        {"Character_Voice", cell(girl.row, "voice")},
        {"age", std::to_string((birthday - kFirstDay).count())},  // shown as her birthday
        {"Character_height", std::to_string(height)},
        {"Character_weight", std::to_string((height - 105) * 9 / 10)},
        {"profile", cell(girl.row, "profile")},
        {"birthday_value", unixTime(isBeforeSpring ? 2025 : 2024, girl.month, girl.day)},
        {"unique_voice",
         {json::object{{"id", 7}, {"name", text(girl.row, "landmark") + "のこと"}},
          json::object{{"id", 9}, {"name", text(girl.row, "skill_name") + "の話"}}}},
    };
}

// Her own skill, with her own motion; the rarer she is, the stronger.
json::object skillOf(const Girl& girl, const Skills& skills, bool isGreat) {
    constexpr int kOwnSkillsVoice = 24;
    // Both forms have the same effect, motion and strength, which is 100 for rarity 3 and 140 for
    // rarity 5. They differ in ID, in the ending of the name and in isGreat, which is left to
    // make() to act on.
    json::object skill =
        skills.make({.id = isGreat ? girl.greatSkill() : girl.skill(),
                     .name = text(girl.row, "skill_name") + (isGreat ? "・極" : ""),
                     .effect = text(girl.row, "skill"),
                     .motion = "12_" + fourDigits(girl.place()) + "_0010",
                     .strength = 40 + 20 * girl.rarity,
                     .isGreat = isGreat});
    // These two columns are set on the finished row and are the same for both forms.
    skill["voice_id"] = girl.voice(kOwnSkillsVoice);
    skill["gra_id"] = girl.place();
    return skill;
}

void addStories(Tables& tables, const Girl& girl) {
    constexpr int kLastWithMemories = 10005;  // the others have their meeting alone
    // With 4 as the last, a girl gets her meeting and four memories; with 0, the loop runs once
    // for the meeting.
    int last = girl.id <= kLastWithMemories ? kAwakenings : 0;
    for (int awakening = 0; awakening <= last; ++awakening) {
        bool isMeeting = awakening == 0;
        // The awakening is the last digit of the ID: the second memory of 10005 is 100052. The
        // meeting is locked by the girl's ID and a memory by the number of awakenings, so
        // lock_type and lock_value must change together.
        tables.add(
            "scenario",
            {{"ID", girl.id * 10 + awakening},
             {"tab", 1},
             {"chapter_id", 0},
             {"agent_id", girl.id},
             {"cause", awakening + 1},
             {"title", isMeeting
                           ? girl.fullName() + "との出会い"
                           : text(girl.row, "landmark") + "　その" + std::to_string(awakening)},
             {"adventure_id", "girl_" + std::to_string(girl.id) + "_" + std::to_string(awakening)},
             {"lock_type", isMeeting ? 3 : 4},
             {"lock_value", isMeeting ? girl.id : awakening},
             {"lock_value_text", isMeeting ? girl.fullName() : std::to_string(awakening)}});
    }
}

}  // namespace

// Turns each source row into her rows in the other tables. They refer to one another by the IDs
// that Girl computes, so those must be taken from it and not written out again.
void makeGirls(Tables& tables, const Skills& skills) {
    for (const json::value& row : tables.take("girls")) {
        Girl girl(row);
        // The given name is what follows the first space. Without a space, find returns npos,
        // which wraps to 0 when 1 is added, and the whole name is used.
        std::string name = text(row, "name"), given = name.substr(name.find(' ') + 1);
        tables.add("agent", agentOf(girl, skills));
        tables.add("agent_detail", detailOf(girl));
        tables.add("skill", skillOf(girl, skills, false));
        tables.add("skill", skillOf(girl, skills, true));
        tables.add("item", {{"ID", girl.piece()},
                            {"name", given + "のハート"},
                            {"explain", girl.fullName() + "との出会いと、覚醒に使えます。"},
                            {"usage", 5},
                            {"rarity", girl.rarity},
                            {"icon_asset_id", girl.asset("0501")},
                            {"agent_for", girl.id},
                            {"piece_num", kPieces[girl.rarity - 2][0]}});
        // The landmark of a girl of rarity 5 has 4000 for her own strength and 2000 for pmin_gdp,
        // 6000 in total.
        int power = 1500 + 500 * girl.rarity;
        // Only the column of her strength is written, picked by the strength less 1, as it counts
        // from 1. The order must match the numbers used in strengths().
        const char* columns[] = {"pmin_farm", "pmin_indu", "pmin_comm"};
        tables.add("equip",
                   {{"ID", girl.landmark()},
                    {"name", cell(row, "landmark")},
                    {"explain", given + "のじまんの場所。" + given + "だけのランドマークです。"},
                    {"rarity", 8},
                    {"category", 4},
                    {"compare_category", 0},
                    {"compare_sp_category", 0},
                    {"landmark_for", girl.id},
                    {"icon_asset_id", iconOf(girl.landmark())},
                    {"icon128_asset_id", iconOf(girl.landmark())},
                    {"equip_rank", 1},
                    {columns[girl.strength - 1], power},
                    {"pmin_gdp", power / 2},
                    {"total_power", power + power / 2},
                    {"compare_value", power}});
        addStories(tables, girl);
    }
}

}  // namespace world
