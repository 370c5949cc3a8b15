// What must ship inside the program.
#include "assets/loading/AssetManager.h"
#include "base/addresses/AppDefine.h"

namespace game {

// The rows are built at the first call and then stay for the rest of the run, so the reference may
// be kept. They stand in the order of the calls below.
const std::vector<AssetManager::InResourceParam>& AssetManager::AssetBandleInResourceList() {
    static const std::vector<InResourceParam> kRows = [] {
        std::vector<InResourceParam> rows;
        // Files of one kind: their folder inside the program, and the one among the assets.
        auto add = [&](int type, const std::string& inside, const std::string& folder,
                       const char* ending, std::initializer_list<const char*> names) {
            for (const char* name : names) {
                // The path inside has no ending, but the asset's path has one: "DialogText_ENG"
                // gives "App/Texts/DialogText_ENG" and COMMON_URL + "Texts/DialogText_ENG.csv".
                rows.push_back(
                    {inside + name, AppDefine::COMMON_URL + folder + name + ending, type});
            }
        };
        constexpr int kAlways = InResourceParamType_FORCE_RESOURCEUSE,
                      kAtFirst = InResourceParamType_TO_ASSETBUNDLE;
        add(kAlways, "Screen/", "Screen/", ".prefab", {"ScreenADVViewerMain"});
        // These lie in "App/" inside the program but in "Screen/" among the assets, so the two
        // folders must be given separately.
        add(kAlways, "App/", "Screen/", ".prefab",
            {"DialogDevelopmentSelectServer", "DialogMultipurpose", "DialogNetworkError",
             "ScreenInitialize", "DialogRuleAgreement", "DialogRule", "DialogWayToStartChoice",
             "DialogSNSRenkeiTakeOver"});
        add(kAtFirst, "App/", "SoundList/", ".txt", {"bgmlist", "selist"});
        // Sounds, sound lists and dialogs share "App/" inside the program. As the ending is
        // dropped there, a name used in two of these groups would give two rows with the same
        // resourcepath.
        add(kAtFirst, "App/", "SoundData/", ".wav",
            {"16_0001_0001", "16_0001_0002", "16_0001_0003", "16_0001_0004", "17_0000_0011",
             "18_0000_0001", "18_0000_0002", "18_0000_0003", "18_0000_0004", "18_0000_0005",
             "18_0000_0006"});
        add(kAtFirst, "App/Texts/", "Texts/", ".csv",
            {"DialogText_ENG", "DialogText_JPN", "LocalizeText_ENG", "LocalizeText_JPN",
             "NetworkErrorDialogText_ENG", "NetworkErrorDialogText_JPN"});
        add(kAtFirst, "App/Texts/", "Texts/", ".txt",
            {"rules_ENG", "rules_JPN_Google", "rules_JPN_iOS", "rules_JPN_Web"});
        add(kAtFirst, "App/", "SoundList/", ".txt", {"titlecall_agent_list"});
        return rows;
    }();
    return kRows;
}

}  // namespace game
