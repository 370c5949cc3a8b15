/*
 * Looks up characters in two separate sets: characterData pairs ids with names, and CharacterID
 * lists the ids that have a skin. An id may be in one and not in the other, so a name says nothing
 * about a skin. Searches are linear and report a miss through a fixed value rather than an
 * exception.
 */
#include "devtools/viewer/CharacterName.h"

#include <algorithm>
#include <string_view>

#include "base/formats/TextFormat.h"

namespace game {
namespace {

struct Entry {
    int id;
    std::string_view name;
};
// clang-format off
constexpr Entry characterData[] = {
    {10000, "NONE"}, {10001, "秋葉原"}, {10002, "ニューヨーク"},
    {10003, "カイロ"}, {10004, "シンガポール"}, {10005, "ニューデリー"},
    {10006, "メキシコシティ"}, {10007, "トロント"}, {10008, "シドニー"},
    {10009, "ウェリントン"}, {10010, "ホノルル"}, {10011, "北京"},
    {10012, "バンコク"}, {10013, "シェリムアップ"}, {10014, "ベルリン"},
    {10015, "モスクワ"}, {10016, "ロンドン"}, {10017, "アテネ"},
    {10018, "ハノイ"}, {10019, "ローマ"}, {10020, "バルセロナ"},
    {10021, "イスタンブール"}, {10022, "パリ"}, {10023, "マドリード"},
    {10024, "ブリュッセル"}, {10025, "ソウル"}, {10026, "チューリッヒ"},
    {10027, "プラハ"}, {10028, "リスボン"}, {10029, "クスコ"},
    {10030, "ブラジリア"}, {10031, "上海"}, {10032, "カッパドキア"},
    {10033, "バグダード"}, {10034, "テヘラン"}, {10035, "ホーチミン"},
    {10036, "台北"}, {10037, "京都"}, {10038, "大阪"},
    {10039, "ロサンゼルス"}, {10040, "アンタナナリボ"}, {10041, "キンシャサ"},
    {10042, "ダカール"}, {10043, "コモド島"}, {10044, "アデリーランド"},
    {10045, "ボゴタ"}, {10046, "ミュンヘン"}, {10047, "ダブリン"},
    {10048, "秋葉原(ハロウィン)"}, {10049, "ウィーン"}, {10050, "ヴェネツィア"},
    {10051, "ロヴァニエミ"}, {10052, "ギズボーン"}, {10053, "アデリーランド(晴れ着)"},
    {10054, "レイキャビク"}, {10055, "栃木"}, {10056, "千葉"},
    {10057, "滋賀"}, {10058, "沖縄"}, {10059, "ローマ(バレンタイン)"},
    {10060, "クマシ"}, {10061, "神奈川"}, {10062, "埼玉"},
    {10063, "愛媛"}, {11005, "ローマ(洗脳)"},
    {11006, "シェムリアップ(洗脳)"}, {11007, "ウェリントン(洗脳)"},
    {11008, "キンシャサ(洗脳)"}, {11009, "パリ(洗脳)"},
    {11010, "ボゴタ(洗脳)"}, {11011, "アデリーランド(洗脳)"},
    {11012, "ホノルル(洗脳)"}, {11013, "京都(洗脳)"},
    {11014, "イカベース(白)"}, {11015, "イカベース(緑)"},
    {11016, "イカベース(紫)"}, {11017, "ネッシーベース(白)"},
    {11018, "ネッシーベース(緑)"}, {11019, "ネッシーベース(紫)"},
    {11020, "グレイベース(白)"}, {11021, "グレイベース(緑)"},
    {11022, "グレイベース(紫)"}, {11023, "ツインテール(白)"},
    {11024, "ツインテール(緑)"}, {11025, "ツインテール(紫)"},
    {11026, "ポニーテール(白)"}, {11027, "ポニーテール(緑)"},
    {11028, "ポニーテール(紫)"}, {11029, "ロングストレート(白)"},
    {11030, "ロングストレート(緑)"}, {11031, "ロングストレート(紫)"},
    {11039, "ツインテール(黄)"}, {11040, "ポニーテール(黄)"},
    {11041, "ロングストレート(黄)"},
};
// clang-format on

// The ids that have a skin, which are not quite those that have a name.
const std::vector<int> CharacterID = [] {
    // Filled during static initialization, so GetCharacterID() must not be called from the static
    // initializers of other source files.
    std::vector<int> ids;
    // Both ends count: 101 ids from the first range and 18 from the second, 119 in all. 10064 is
    // among them without a name, while 11005 has a name and is not among them.
    for (auto [first, last] : {std::pair(10000, 10100), {11014, 11031}}) {
        for (int id = first; id <= last; ++id) ids.push_back(id);
    }
    return ids;
}();

}  // namespace

std::vector<int> CharacterName::GetKeys() {
    std::vector<int> keys;
    // 10000 is included, so a list built from these keys also offers "NONE".
    for (const Entry& entry : characterData) keys.push_back(entry.id);
    return keys;
}

std::string CharacterName::GetCharacterName(int id) {
    auto found = std::ranges::find(characterData, id, &Entry::id);
    return std::string(found == std::end(characterData) ? "NO NAME" : found->name);
}

// Differs from GetCharacterID() only in the case of the last letter, yet goes from name to id. The
// name must match in full, with any suffix in brackets. 0 can't be mistaken for a hit, as no entry
// has that id.
int CharacterName::GetCharacterId(const std::string& name) {
    auto found = std::ranges::find(characterData, name, &Entry::name);
    return found == std::end(characterData) ? 0 : found->id;
}

// Gives a position and not an id: 10001 is at 1, and 11014 follows the 101 ids of the first range
// at 101. 11005 gives -1. Changing the ranges shifts the later positions.
int CharacterName::GetCharacterID(int id) {
    auto found = std::ranges::find(CharacterID, id);
    return found == CharacterID.end() ? -1 : static_cast<int>(found - CharacterID.begin());
}

std::string CharacterName::GetCharacterSkinName(int id) {
    // 10064 gives "0064" although its name would be "NO NAME"; 11005 gives an empty string
    // although it has a name.
    return GetCharacterID(id) < 0 ? "" : charactersName(id);
}

std::string CharacterName::charactersName(int id) {
    // Pads to at least four digits, so 11014 becomes "1014". Nothing is checked here;
    // GetCharacterSkinName() is the one that rules out ids without a skin.
    return TextValue(id - 10000).in("D4");
}

}  // namespace game
