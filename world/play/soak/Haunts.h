#pragma once

#include <string_view>
#include <vector>

namespace world {

// A part of the game to which the random player keeps going back for a while. Chance alone would
// seldom take her to the end of a feature, and hardly ever as the player who has what that needs.
struct Haunt {
    std::string_view screens;                  // how the ids of its main screens begin
    std::vector<std::string_view> way;         // the names of the buttons that lead there
    std::vector<std::string_view> players;     // the ready-made ones who begin there
    std::vector<std::string_view> likes = {};  // in the paths of what she touches more often there
};

inline const Haunt kHaunts[] = {
    {"ScreenQuest", {"buttons1"}, {"before_story", "before_boss", "penniless", "before_rank"}},
    {"ScreenBattle", {"buttons1", "questButton"}, {"no_rights"}},
    {"ScreenJinei", {"buttons2"}, {"growing", "newcomers", "hearts"}, {"Awake", "Jewel"}},
    {"ScreenGacha", {"buttons3"}, {"drawer"}},
    {"ScreenCitySouko",
     {"buttons4"},
     {"full", "nearly_full", "crafter", "no_gold"},
     {"Gousei", "Combine", "Sell"}},
    {"ScreenChat", {"buttons5"}, {"chatty"}},
    {"ScreenEtc", {"buttons6"}, {}},
    {"ScreenStorySelect", {"buttons6", "Btn_Story"}, {"reader"}},
    {"ScreenShop", {"Btn_Shop"}, {"shopper", "customer"}, {"ScreenShop"}},
    {"ScreenMission", {"Btn_Mission"}, {"rewards", "overflowing"}},
    {"ScreenGuild", {"Btn_GuildOn"}, {"guild", "member", "sub_leader", "applicant"}, {"Guild"}},
    {"ScreenRaid", {"Btn_RaidOn"}, {"raids"}, {"bosslist", "Tab_", "DialogRaid"}},
    {"ScreenPvp", {"Btn_PvpOn"}, {"unranked", "contender"}},
    {"ScreenFestival", {"Btn_FestivalOn"}, {}},
    {"ScreenCityHome", {}, {"gifts"}, {"Present"}},
};

}  // namespace world
