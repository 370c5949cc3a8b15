/*
 * Collects where the game finds its servers, pages, event tokens and assets. Servers and pages
 * come from BuildSettings or PageAddresses at the time of the call, so what the version file
 * changed shows in the next one. Asset paths run through two private helpers: asset puts
 * COMMON_URL in front, and image adds the picture folder and the ending before it calls asset. A
 * path is only text; whether the asset exists is not looked at.
 */
#pragma once

#include <string>
#include <vector>

#include "base/settings/BuildSettings.h"
#include "engine/core/Log.h"
#include "engine/platform/services/DeviceInfo.h"

namespace game {

// The orders of the layers of canvases; the higher one is in front.
struct DEF_ORDERINLAYER {
    // An order between two of these lies between them: 150 is over the footer and under popups.
    static constexpr int basecanvas = 0, footer = 100, popup = 200, networkmask = 300;
};

// Where everything is: the paths of assets, and the addresses of servers and pages.
class AppDefine {
public:
    // --- servers; the version file replaces the values of the last three ---
    static const std::string& RPCURL() { return BuildSettings::get().gameServer; }
    // Not const, unlike RPCURL: assigning to the result changes the setting itself, for all who
    // ask later.
    static std::string& CHAT_WEBSOCKET_URL() { return BuildSettings::get().chatServer; }
    static std::string& VIEW_URL() { return BuildSettings::get().viewServer; }
    static std::string& BASE_DLURL() { return BuildSettings::get().assetServer; }
    // Begins with a slash, so the asset server is to be given without one at its end.
    static constexpr const char* LATEST_ABLIST_DLPLATFORM =
        "/Manage/Android/latest_main_assetbundle_list.php";
    // Joined anew at each call; an address kept from before the version file was read still names
    // the old server.
    static std::string LATEST_ABLIST_DLURL() { return BASE_DLURL() + LATEST_ABLIST_DLPLATFORM; }
    static std::string getConnectionURL(const std::string& version) {
        // 1.2.3 gives /ver/1.2.3/version.json. The version server can't come from the version
        // file, since that is where the file is read from.
        return BuildSettings::get().versionServer + "/ver/" + version + "/version.json";
    }

    // --- pages; those of the version file are empty until it has been read ---
    static std::string getURL_Store();
    static std::string getNoticeInfoPath();
    static std::string getLegalFilePath();
    // A page in the app's own package, so it opens without a network and before the version file
    // has been read.
    static std::string getHelpFilePath() { return "file:///android_asset/help/index.htm"; }
    // Terms of the premium currency, and two notices that the law asks for.
    static std::string getURL_PrismRiyouKiyaku() { return BuildSettings::get().legalPage; }
    // All three give the same page, from the build settings and not from PageAddresses.
    static std::string getURL_TokuteiShoutorihiki() { return BuildSettings::get().legalPage; }
    static std::string getURL_SikinKessai() { return BuildSettings::get().legalPage; }
    // A mail to the support, with what it will want to know written in already.
    static std::string getURL_SupportByTitle(const engine::DeviceInfo& device);
    static std::string getURL_SupportByLogined(const engine::DeviceInfo& device,
                                               const std::string& worldName,
                                               const std::string& playerId,
                                               const std::string& playerName);
    static std::string getApplicationVersion();  // its first three parts

    // --- events for the attribution service ---
    static const std::string& ADJUST_ID_NEWGAME() { return tokens().newGame; }
    static const std::string& ADJUST_ID_TUTORIALEND() { return tokens().tutorialEnd; }
    static const std::string& ADJUST_ID_VIP0TO1() { return tokens().firstVipLevel; }
    static const std::string& ADJUST_ID_GUILDJOINFIRST() { return tokens().firstGuild; }
    // The shop products whose purchase is an event.
    static const std::vector<BuildSettings::Payment>& ADJUST_CHECK_PAYMENT_LIST() {
        return tokens().payments;
    }

    // --- assets; ids and names are texts or numbers, as they come ---
    static inline const std::string COMMON_URL = "Assets/ToAssetBandle/ConvertResources/";

    // Characters
    static std::string getResourceURL_CHARAICON(const auto& id) {
        // The id is joined as it is, with no zeros added: 12 gives
        // Images/Chara/icon/thumb_chara_12.png under COMMON_URL.
        return image("Chara/icon/thumb_chara_", id);
    }
    static std::string getResourceURL_SKILLICON(const auto& id) {
        // Skills have no pictures of their own here; the id has to be one that the character icons
        // know.
        return getResourceURL_CHARAICON(id);
    }
    static std::string getResourceURL_CHARATANZAKU(const auto& id) {
        // Adds the prefix itself, so it takes a bare 12. GetResourceURL_VessamorHenseiByAssetID
        // uses the same folder but takes the whole name, chara_m_12.
        return image("Chara/m/chara_m_", id);
    }
    static std::string GetResourceURL_VessamorStandByAssetID(const auto& id) {
        return image("Chara/l/", id);
    }
    static std::string GetResourceURL_VessamorFullByAssetID(const auto& id) {
        return image("Chara/full/", id);
    }
    static std::string GetResourceURL_VessamorHenseiByAssetID(const auto& id) {
        return image("Chara/m/", id);
    }
    static std::string GetResourceURL_VessamorIconByAssetID(const auto& id) {
        return image("Chara/icon/", id);
    }
    static std::string GetResourceURL_StorySelectTitleBackCharaGraphic(const auto& id) {
        return image("Chara/scenario/", id);
    }
    static std::string getResourcePath_SkeltonData(const auto& id) {
        // No picture, so it doesn't go through image. Each id has its folder, and the file in it
        // has a fixed name: Spine/12/skeleton_SkeletonData.asset.
        return asset("Spine/", id, "/skeleton_SkeletonData.asset");
    }
    static std::string GetResourceURL_VessamorStandGraphic(int number);
    static std::string getResourcePath_SkeltonDataAsset() {
        return asset("ScriptableObject/CharacterDataAssets.asset");
    }

    // Icons
    static std::string getResourceURL_MAPICON(const auto& id) { return image("Icon/128/", id); }
    static std::string getResourceURL_SHOPICON(const auto& id) { return image("Icon/128/", id); }
    // Map, shop and item icons share one folder, so an id means the same picture in all three.
    static std::string getResourceURL_ITEMICON(const auto& id) { return image("Icon/128/", id); }
    static std::string getResourceURL_ITEMICON512(const auto& id) { return image("Icon/512/", id); }
    static std::string getResourceURL_RARITYBG_Equip(const auto& rarity) {
        // Three zeros are fixed, so only a single digit makes four: 5 gives 28_0002_0005. 0009 is
        // taken by getResourceURL_RARITYBG_Agent and 0010 by getResourceURL_RARITYBG_Item.
        return image("Icon/bg/28_0002_000", rarity);
    }
    static std::string getResourceURL_RARITYWAKU_Equip(const auto& rarity) {
        // Numbered like getResourceURL_RARITYBG_Equip; 0009 and 0010 are taken in this series too.
        return image("Icon/bg/28_0003_000", rarity);
    }
    static std::string getResourceURL_PVP_RANK_MARKER(const auto& rank) {
        // One zero is fixed, so rank 3 gives 03, but 10 would give 010.
        return image("Common/pvp_ico_ranking_0", rank);
    }
    static std::string getResourcePath_RaidCrown(const auto& rank) {
        return image("Raid/crown_0", rank);
    }
    static std::string getResourcePath_RaidCrownBase(const auto& rank) {
        // Takes the same rank as getResourcePath_RaidCrown: crown_base_01 belongs to crown_01.
        return image("Raid/crown_base_0", rank);
    }
    static std::string getResourceURL_RARITYBG_Agent() { return image("Icon/bg/28_0002_0009"); }
    static std::string getResourceURL_RARITYBG_Item() { return image("Icon/bg/28_0002_0010"); }
    static std::string getResourceURL_RARITYWAKU_Agent() { return image("Icon/bg/28_0003_0009"); }
    static std::string getResourceURL_RARITYWAKU_Item() { return image("Icon/bg/28_0003_0010"); }
    static std::string getResourceURL_PVPEXCHANGESHOPICON(int id);
    static std::string getResourceURL_RESOUCEITEMICON(int costType);

    // Pictures
    static std::string getResourceImageByImage(const auto& path) { return image(path); }
    static std::string getResourceURL_MainVisual(const auto& name) {
        return image("mainvisual/", name);
    }
    static std::string getResourceURL_MAPIMAGE(const auto& id) { return image("Map/", id); }
    static std::string getResourceURL_SpotTutorialImage(const auto& id) {
        return image("SpotTutorial/", id);
    }
    static std::string GetResourceURL_RotationBanner(const auto& name) {
        return image("banners/", name);
    }
    static std::string GetResourceURL_Background(const auto& name) {
        return image("background/", name);
    }
    static std::string GetResourceURL_StorySelectTitleBackGraphic(const auto& name) {
        return image("background/", name);
    }

    // Battles
    static std::string getResourcePathBattleAsset(const auto& name) {
        return asset("Prefab/Battle/", name, ".prefab");
    }
    static std::string getResourcePathBattleAnimationAsset(const auto& name) {
        return asset("Animation/Trafic/", name, ".controller");
    }
    static std::string GetResourceURL_TraficPersonAnimationAsset(const auto& name) {
        // Lies in the same folder as the controllers, and only the ending tells the two apart.
        return asset("Animation/Trafic/", name, ".anim");
    }
    static std::string GetResourceURL_BattleBackGround(const auto& area, const auto& background) {
        // The area is used twice, for the folder and for the file: area 3 with background 2 gives
        // 20_3/20_3_2.png.
        return image("Battle/BG/20_", area, "/20_", area, "_", background);
    }
    static std::string GetResourceURL_RaidBossBannerGraphic() {
        return image("Raid/BossBanner/raidboss0001");
    }

    // Others. The folder ends with a slash.
    static std::string GetResourceURL_Template(const std::string& folder, const std::string& name) {
        // UI/ and Button give Prefab/UI/Button.prefab; without the slash they would run together
        // as UIButton.
        return asset("Prefab/", folder, name, ".prefab");
    }
    static std::string getResourceUrl_Xml() { return asset("xml/skill.xml"); }
    static std::string GetResourceURL_ScreenAsset(const std::string& id) {
        return asset("Screen/", id, ".prefab");
    }
    static std::string getResourceURL_CsvData(const std::string& path) {
        return asset(path, ".csv");
    }
    static std::string getResourceURL_TextData(const std::string& path) {
        return asset(path, ".txt");
    }
    static std::string GetResourceSoundFilePath(const std::string& file) {
        // No ending is added here, so the file name has to bring its own.
        return asset("SoundData/", file);
    }

private:
    static const BuildSettings::Attribution& tokens() { return BuildSettings::get().attribution; }
    template <class... Parts>
    static std::string asset(const Parts&... parts) {
        // COMMON_URL ends with a slash, so the first part doesn't begin with one. It is filled
        // while the program starts, so no path should be built in the initialiser of another
        // file's global.
        return engine::text(COMMON_URL, parts...);
    }
    template <class... Parts>
    static std::string image(const Parts&... parts) {
        // The parts carry neither the folder nor the ending; a name that already ends in .png
        // would get it twice.
        return asset("Images/", parts..., ".png");
    }
};

}  // namespace game
