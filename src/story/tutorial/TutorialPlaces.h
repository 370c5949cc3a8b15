#pragma once

#include "shell/screens/ScreenName.h"
#include "story/tutorial/OverlayState.h"

// Every fixed place that the tutorial cuts out. Layouts keep these widgets there.
namespace game::places {

using namespace ScreenName;

// clang-format off
inline constexpr TutorialPlace
    kMenu           {Footer,               "buttonMenuIn",      {826, -493},  {266, 96}},
    kMenuUnderCamp  {Footer,               "buttonMenuIn",      {826, -503},  {266, 86}, {0, -10}},
    kFooterHome     {Footer,               "buttons0",          {-820, -472}, {246, 140}},
    kFooterQuest    {Footer,               "buttons1",          {-544, -472}, {246, 140}},
    kFooterCamp     {Footer,               "buttons2",          {-268, -472}, {246, 140}},
    kHomeCraft      {CityHome,             "Btn_Omikuji",       {-113, -40},  {424, 142}},
    kHomeMissions   {CityHome,             "Btn_DailyMission",  {-113, 80},   {424, 142}},
    kCampFormation  {Jinei,                "Button_UI_Hensei",  {785, 447},   {304, 134}},
    kCampHome       {Jinei,                "Button_Home",       {-890, 475},  {122, 120}},
    kCampSlot       {Jinei,                "mEquipButtonList2", {600, -34},   {350, 180}},
    kRecommend      {ScreenName::DialogHensei, "mButtonOsusume", {-773, -466}, {340, 120}},
    kCloseFormation {ScreenName::DialogHensei, "mButtonClose",  {-890, 475},  {122, 120}},
    kYes            {ScreenName::DialogMultipurpose, "button_Type4_Yes", {-205, -113}, {386, 146}},
    kFirstBuilding  {ScreenName::DialogSelectBuilding, "mButtonEquip", {627, 85}, {300, 100}, {0, -2}},
    kMaterial       {EquipOmikuji,         "listScript",        {352, 7},     {1020, 660}},
    kCloseResult    {EquipOmikujiResult,   "btn_Close",         {-883, 309},  {154, 140}},
    kToEquipment    {EquipOmikuji,         "btn_ToEquip",       {-883, 309},  {154, 140}};
// clang-format on

}  // namespace game::places
