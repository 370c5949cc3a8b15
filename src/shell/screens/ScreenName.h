/*
 * Gives screens and dialogs their string ids as compile-time constants, so that a misspelt
 * constant fails to build instead of missing its maker at run time. ScreenTable looks a maker up
 * by such a string, then writes the string to the root object's name and to ScreenID. The text is
 * therefore what counts, to the letter and the case, and a constant's own name may differ from it.
 * Of the two lists at the end, one repeats the texts and the other refers to the constants. The
 * constants are plain pointers: == between two of them compares addresses, so one side has to be a
 * std::string or std::string_view.
 */
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

// The ids of all screens and dialogs: each is the name of its class and of its layout.
namespace game::ScreenName {

// A real string rather than null, so that it can be turned into a std::string and compared like
// the rest. ScreenTable gives it no special treatment: unless a maker is added under "NONE", has()
// answers false and make() throws.
inline constexpr const char* None = "NONE";
// Close to the next id, but treated apart: "ScreenInitialize" stands in IGNORE_DESTROY_SCREENS and
// "ScreenToInitialize" does not.
inline constexpr const char* ToInitialize = "ScreenToInitialize";
// IGNORE_DESTROY_SCREENS spells this text out once more. A new value here has to be written there
// too, for the compiler won't notice when the two drift apart, and the screen would silently drop
// out of the list.
inline constexpr const char* Initialize = "ScreenInitialize";
inline constexpr const char* Title = "ScreenTitle";
inline constexpr const char* Loading = "ScreenLoading";
// This screen and the dialog under SpotTutorial are separate ids, and each has its own entry in
// IGNORE_DESTROY_SCREENS.
inline constexpr const char* Tutorial = "ScreenTutorial";
inline constexpr const char* Footer = "ScreenFooter";
// The text is "DialogCommon", and the next two ids begin with it as well. Compare whole ids, for a
// test of the beginning alone would take in all three.
inline constexpr const char* Dialog = "DialogCommon";
inline constexpr const char* DialogInputField = "DialogCommonInputField";
// Written "Webview" in the id but "WebView" in the constant. The lookup tells capitals apart, so
// the constant's spelling would not match as an id.
inline constexpr const char* DialogWebView = "DialogCommonWebview";
inline constexpr const char* DialogItemGet = "DialogItemGet";
inline constexpr const char* Chat = "ScreenChat";
inline constexpr const char* LevelUp = "ScreenLevelUp";
inline constexpr const char* Result = "ScreenBattleResult";
inline constexpr const char* Home = "ScreenHome";
inline constexpr const char* CityHome = "ScreenCityHome";
// MySoundManagerScript asks for this id: while it is the current screen and the LeftedResult
// dialog is open, a new voice does not cut off the one before it. The text also stands in
// IGNORE_DESTROY_SCREENS.
inline constexpr const char* Quest = "ScreenQuest";
inline constexpr const char* Jinei = "ScreenJinei";
inline constexpr const char* Souko = "ScreenCitySouko";
inline constexpr const char* BattleMessage = "ScreenBattleMessage";
inline constexpr const char* Charge = "ScreenCharge";
inline constexpr const char* ChargeSale = "ScreenChargeSale";
inline constexpr const char* Gacha = "ScreenGacha";
inline constexpr const char* Mission = "ScreenMission";
inline constexpr const char* Present = "ScreenPresent";
inline constexpr const char* Shop = "ScreenShop";
inline constexpr const char* ItemDetailCommon = "ScreenItemDetailCommon";
// A dialog by its text, though the constant doesn't say so; Rule and PlayerInfo are like it. To
// tell a dialog from a screen, look at the text and not at the constant.
inline constexpr const char* TextMessageCommon = "DialogTextMessageCommon";
// Constant and text have no word in common, so a search for one misses the uses of the other.
// Lesson, with "ScreenIkusei", is the same case.
inline constexpr const char* Adventure = "ScreenStoryPlayer";
inline constexpr const char* Guild = "ScreenGuild";
inline constexpr const char* PerformancePiece = "ScreenPerformancePiece";
inline constexpr const char* PerformanceRelease = "ScreenPerformanceRelease";
inline constexpr const char* SoundSetting = "DialogSoundSetting";
inline constexpr const char* GameSetting = "DialogGameSetting";
inline constexpr const char* NotificationSetting = "DialogNotificationSetting";
inline constexpr const char* Rule = "DialogRule";
inline constexpr const char* PlayerInfo = "DialogPlayerInfo";
inline constexpr const char* PlayerNameChange = "DialogPlayerNameChange";
inline constexpr const char* PlayerMessageChange = "DialogPlayerMessageChange";
// Besides "DialogSpotTutorial" this is the one dialog in IGNORE_DESTROY_SCREENS; the other entries
// there are screens.
inline constexpr const char* DialogMultipurpose = "DialogMultipurpose";
inline constexpr const char* DialogGachaDetail = "DialogGachaDetail";
inline constexpr const char* DialogWayToStartChoice = "DialogWayToStartChoice";
inline constexpr const char* RuleAgreement = "DialogRuleAgreement";
inline constexpr const char* DialogMissionCampaign = "DialogMissionCampaign";
inline constexpr const char* DialogEquipTyuuzouSelect = "DialogEquipTyuuzouSelect";
// The text has "Vessamor" after "Dialog" and the constant leaves it out, so the constant's name
// copied as a string would be a different id.
inline constexpr const char* DialogActivityRatioRanking = "DialogVessamorActivityRatioRanking";
inline constexpr const char* DialogEquipIkkatuTyuuzou = "DialogEquipIkkatuTyuuzou";
inline constexpr const char* Etc = "ScreenEtc";
// Half of the condition under which playVoice lets voices overlap. The other half is Quest as the
// current screen; this dialog over another screen changes nothing.
inline constexpr const char* LeftedResult = "DialogLeftedResult";
inline constexpr const char* DialogVessamorDetail = "DialogVessamorDetail";
inline constexpr const char* DialogVessamorKirikae = "DialogVessamorKirikae";
inline constexpr const char* DialogVessamorStatus = "DialogVessamorStatus";
inline constexpr const char* DialogHensei = "DialogHensei";
inline constexpr const char* DialogHenseiVessamorKirikae = "DialogHenseiVessamorKirikae";
inline constexpr const char* DialogHenseiSortSetting = "DialogHenseiSortSetting";
inline constexpr const char* DialogBuildingDetail = "DialogBuildingDetail";
inline constexpr const char* DialogSelectBuilding = "DialogSelectBuilding";
inline constexpr const char* DialogEquipJewelSelect = "DialogEquipJewelSelect";
inline constexpr const char* DialogGuildCondition = "DialogGuildCondition";
inline constexpr const char* DialogGuildDetail = "DialogGuildDetail";
inline constexpr const char* DialogGuildManage = "DialogGuildManage";
inline constexpr const char* DialogGuildMemberDetail = "DialogGuildMemberDetail";
inline constexpr const char* DialogGuildSearched = "DialogGuildSearched";
inline constexpr const char* DialogGuildSubmitList = "DialogGuildSubmitList";
// ScreenTable::make singles this id out: its canvas gets the dialogcamera of CameraManager, where
// a canvas under another id gets the ordinary camera. The comparison uses this constant, so a new
// text stays in step there.
inline constexpr const char* DialogNetworkError = "DialogNetworkError";
inline constexpr const char* EquipOmikuji = "ScreenEquipOmikuji";
inline constexpr const char* EquipOmikujiResult = "ScreenEquipOmikujiResult";
inline constexpr const char* Lesson = "ScreenIkusei";
inline constexpr const char* DialogIkuseiVessamorKirikae = "DialogIkuseiVessamorKirikae";
inline constexpr const char* DialogVessamorIkuseiExecution = "DialogVessamorIkuseiExecution";
inline constexpr const char* DialogVessamorLevelUp = "DialogVessamorLevelUp";
inline constexpr const char* DialogVessamorAwakeComplete = "DialogVessamorAwakeComplete";
inline constexpr const char* DialogVessamorPictureBook = "DialogVessamorPictureBook";
inline constexpr const char* DialogPictureBookFilterSetting = "DialogPictureBookFilterSetting";
inline constexpr const char* DialogIkuseiItemChangeConsumeNumber =
    "DialogIkuseiItemChangeConsumeNumber";
inline constexpr const char* DialogVessamorAwakeExecutionConfirm =
    "DialogVessamorAwakeExecutionConfirm";
inline constexpr const char* DialogEquipPartsSellSelect = "DialogEquipPartsSellSelect";
inline constexpr const char* DialogEquipPartsChangeSellNumber = "DialogEquipPartsChangeSellNumber";
inline constexpr const char* DialogEquipPartsSellConfirm = "DialogEquipPartsSellConfirm";
inline constexpr const char* DialogEquipPartsCombineSelect = "DialogEquipPartsCombineSelect";
inline constexpr const char* DialogEquipPartsCombineConfirm = "DialogEquipPartsCombineConfirm";
inline constexpr const char* DialogEquipPartsCombineComplete = "DialogEquipPartsCombineComplete";
inline constexpr const char* DialogJewelCombineSelect = "DialogJewelCombineSelect";
inline constexpr const char* DialogJewelCombineConfirm = "DialogJewelCombineConfirm";
inline constexpr const char* DialogJewelCombineComplete = "DialogJewelCombineComplete";
inline constexpr const char* DialogEquipPartsBulkSell = "DialogEquipPartsBulkSell";
inline constexpr const char* DialogEquipPartsBulkSellConfirm = "DialogEquipPartsBulkSellConfirm";
inline constexpr const char* DialogJewelFilterSetting = "DialogJewelFilterSetting";
inline constexpr const char* VoiceReleaseConditions = "ScreenVoiceReleaseConditions";
inline constexpr const char* RaidBattleTop = "ScreenRaidTop";
inline constexpr const char* RaidSyutugekiReady = "DialogRaidSyutugekiReady";
inline constexpr const char* RaidDamageRanking = "DialogRaidDamageRanking";
inline constexpr const char* RaidRewardGet = "DialogRaidRewardGet";
inline constexpr const char* RaidDiscovery = "DialogRaidDiscovery";
inline constexpr const char* RaidSelectSupport = "DialogRaidSelectSupport";
// The text ends in "ConfirmList" and lacks the word "Condition". PvpRewardConditionConfirm differs
// from its text in the same way.
inline constexpr const char* RaidRewardConditionConfirm = "DialogRaidRewardConfirmList";
inline constexpr const char* Festival = "ScreenFestival";
inline constexpr const char* PvpTop = "ScreenPvpTop";
inline constexpr const char* PvpShop = "ScreenPvpShop";
// Called Pvp in the constant and "VSLive" in the text. RESULTS takes it by the constant, so a new
// text reaches that list by itself.
inline constexpr const char* PvpRewardGet = "DialogVSLiveRewardGet";
inline constexpr const char* PvpRewardConditionConfirm = "DialogPvpRewardConfirmList";
inline constexpr const char* DialogSelectCostResource = "DialogSelectCostResource";
// "Material" is shortened to "Mtr" in the text, while the ticket dialog below keeps its words in
// full.
inline constexpr const char* DialogMaterialExchangeConfirm = "DialogMtrExchangeConfirm";
inline constexpr const char* DialogJewelTicketExchangeConfirm = "DialogJewelTicketExchangeConfirm";
inline constexpr const char* DialogFastQuest = "DialogFastQuest";
inline constexpr const char* DialogConfirmingCampaign = "DialogConfirmingCampaign";
// An entry of RESULTS by its constant. That array holds string_views of these literals, which last
// as long as the program, so it owns nothing and copies no text.
inline constexpr const char* DialogResultBossChallenge = "DialogResultBossChallenge";
inline constexpr const char* BattleStageSelect = "ScreenBattleStageSelect";
inline constexpr const char* BattleAreaSelect = "ScreenBattleAreaSelect";
inline constexpr const char* DialogPurchaseBossChallengeRights =
    "DialogPurchaseBossChallengeRights";
inline constexpr const char* DialogConsumeBossChallengeTickets =
    "DialogConsumeBossChallengeTickets";
inline constexpr const char* DialogChangeStageConfirm = "DialogChangeStageConfirm";
inline constexpr const char* DialogDevelopmentSelectServer = "DialogDevelopmentSelectServer";
inline constexpr const char* StorySelect = "ScreenStorySelect";
// The text is the plain "DialogMessage", not to be confused with "DialogTextMessageCommon", which
// belongs to TextMessageCommon.
inline constexpr const char* PresentMessageDetail = "DialogMessage";
inline constexpr const char* DialogDailyMissionReward = "DialogDailyMissionReward";
inline constexpr const char* DialogKidouMenu = "DialogKidouMenu";
inline constexpr const char* DialogWorldSelect = "DialogWorldSelect";
inline constexpr const char* DialogSNSRenkei = "DialogSNSRenkei";
inline constexpr const char* DialogSNSRenkeiTakeOver = "DialogSNSRenkeiTakeOver";
inline constexpr const char* DialogDataRendou = "DialogDataRendou";
inline constexpr const char* DialogDataRendouSelect = "DialogDataRendouSelect";
inline constexpr const char* DialogImportantSubjects = "DialogImportantSubjects";
inline constexpr const char* DialogVipPrivilegeDetail = "DialogVipPrivilegeDetail";
inline constexpr const char* DialogChargePrivilegeConfirm = "DialogChargePrivilegeConfirm";
inline constexpr const char* DialogHelp = "DialogHelp";
inline constexpr const char* DialogNotice = "DialogNotice";
inline constexpr const char* LoginBonus = "ScreenLoginBonus";
// The constant begins with Login, while the text has it near the end: "ScreenStartDashLoginBonus".
// The next two are turned round in the same way.
inline constexpr const char* LoginStartDashBonus = "ScreenStartDashLoginBonus";
inline constexpr const char* LoginComebackBonus = "ScreenComebackLoginBonus";
inline constexpr const char* LoginBirthdayBonus = "ScreenBirthdayLoginBonus";
// An id apart from LevelUp, whose text is "ScreenLevelUp": here it is a dialog, and the text adds
// "Player".
inline constexpr const char* VipLevelUp = "DialogPlayerVipLevelUp";
inline constexpr const char* GvgTop = "ScreenGvgTop";
inline constexpr const char* DialogGooglePlayGameSelect = "DialogGooglePlayGameSelect";
inline constexpr const char* GvgMap = "ScreenGvgMap";
inline constexpr const char* GvgPerformancePhaseBegin = "ScreenGvgPerformancePhaseBegin";
inline constexpr const char* GvgPerformancePhaseFinished = "ScreenGvgPerformancePhaseFinished";
inline constexpr const char* GvgPerformanceResult = "ScreenGvgPerformanceResult";
inline constexpr const char* DialogGvgPointDetail = "DialogGvgPointDetail";
inline constexpr const char* DialogGvgRanking = "DialogGvgRanking";
inline constexpr const char* DialogGvgGroupRecord = "DialogGvgGroupRecord";
inline constexpr const char* DialogGvgLiveReward = "DialogGvgLiveReward";
inline constexpr const char* DialogToInteract = "DialogToInteract";
// The constant carries the whole id, prefix included, as do ScreenFadeOutOnly and
// ScreenChatBlockList. The screens further up drop "Screen" from the constant's name.
inline constexpr const char* ScreenFadeInOnly = "ScreenFadeInOnly";
inline constexpr const char* ScreenFadeOutOnly = "ScreenFadeOutOnly";
// Separate from PlayerNameChange, whose text lacks "New". Each needs a maker of its own in
// ScreenTable.
inline constexpr const char* NewPlayerNameChange = "DialogNewPlayerNameChange";
// IGNORE_DESTROY_SCREENS repeats this text as a literal too, so both places have to change
// together.
inline constexpr const char* SpotTutorial = "DialogSpotTutorial";
inline constexpr const char* ScreenChatBlockList = "ScreenChatBlockList";

// Those that a change of the main screen never destroys.
inline constexpr std::array<std::string_view, 9> IGNORE_DESTROY_SCREENS{
    "ScreenInitialize",   "ScreenFooter",        "ScreenCityHome",
    "ScreenQuest",        "ScreenBattleMessage", "ScreenGacha",
    "DialogMultipurpose", "ScreenTutorial",      "DialogSpotTutorial",
};

// How lives that she has asked for have ended. It is told wherever she is in her town.
inline constexpr std::array<std::string_view, 2> RESULTS{DialogResultBossChallenge, PvpRewardGet};

// The screens to load ahead once a screen has opened. All load quickly enough when asked for.
inline std::vector<std::string> GetPreloadScreens(std::string_view /*id*/) {
    // The same empty list for every id, which is why the parameter has no name. A caller can loop
    // over the result without a special case.
    return {};
}

}  // namespace game::ScreenName
