// All that the camp offers, in the whole program and by taps alone; then the program starts anew.
#include <gmock/gmock.h>

#include "base/formats/TextFormat.h"
#include "characters/formation/HenseiCharaSelect.h"
#include "engine/io/TemporaryFolder.h"
#include "play/SampleGame.h"
#include "pool/DataPoolManager.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/PlayerRecords.h"
#include "shell/sound/MySoundManagerScript.h"

using namespace game;
using testing::HasSubstr;

namespace {

using Texts = std::vector<std::string>;

// One run of the whole program on a given folder, from login until destruction. With isNew the
// server first plays the "growing" story; without it the run goes on from what the folder already
// holds.
struct Mayor {
    Mayor(const std::string& folder, bool isNew) : city({.folder = folder}) {
        world::readAllSpotPages();
        if (isNew) city.server.play("growing");
        player.logIn();
        player.comeHome();
    }

    // Taps the buttons in the given order, so each must be reachable once the one before it has
    // been tapped. The 0.6 seconds in between give windows time to open or close.
    void tap(std::initializer_list<std::string> buttons) {
        for (const std::string& button : buttons) {
            player.Pilot::tap(button);
            player.play(0.6);
        }
    }
    // Waits for the object before looking it up, so it can be called right after a tap. The
    // reference is good only while the widget exists, so don't keep it across taps that close its
    // window.
    template <class T>
    T& widget(const std::string& name) {
        player.Pilot::waitFor(name, [&] { return player.find(name); });
        return *player.find(name)->get<T>();
    }
    std::string textOf(const std::string& name) { return widget<Label>(name).text(); }
    std::string favourite() { return widget<PictureSlot>("ScreenCityHome/mVessamorImage").path(); }
    const data::agentrec& girl(const std::string& id) { return *pool.getAgentrecData(id); }
    // Slots are counted from 1 in the pool but from 0 in the result: team(type)[4] is slot 5.
    Texts team(HENSEI_TYPE type) {
        Texts ids;
        for (int slot = 1; slot <= 5; ++slot)
            ids.push_back(pool.getAgentIdByHenseiSlotId(type, slot));
        return ids;
    }

    // Reads the second cell of each row as text. valuesOf() gives a girl's real values in the
    // order of kFarmFirst and with the same commas, so a promise read here can be compared
    // directly with what came of it.
    Texts previewed() {
        Texts values;
        for (const auto& row : widget<StatusRows>("mStatusRows").rows())
            values.push_back(row.cell[1]->object().find<Label>()->text());
        return values;
    }
    Texts valuesOf(const std::string& id) {
        Texts values;
        for (STATUS_ID value : kFarmFirst)
            values.push_back(withCommas(valueOf(*pool.getVessamorStatus(girl(id)), value)));
        return values;
    }
    // The panel shows her as she is now, and the server reckons as the client does.
    void expectCampOn(const std::string& id) {
        EXPECT_EQ(textOf("Text_Status_Name"), pool.getVessamorName(girl(id).data_id));
        EXPECT_EQ(textOf("Text_Status_Lv"), std::to_string(girl(id).level));
        EXPECT_EQ(textOf("Text_Status_TotalPower"),
                  withCommas(pool.getVessamorTotalStatus(id)->totalPower));
        int64_t power = 0;
        for (const auto& one : pool.getRoomVessamorDataList())
            power += pool.getVessamorTotalStatus(*one)->totalPower;
        EXPECT_EQ(pool.getPoolResult().pc->allpower, power);
    }

    // The preview is read before the awakening is confirmed, because its window is gone
    // afterwards. Once the story has been skipped, the girl's real values must match it.
    void awaken() {
        tap({"Button_Awake"});
        Texts values = previewed();
        tap({"mButtonAwake", "mButtonYes", "mButtonOutView", "mButtonOutView", "button_Type1_OK",
             "button_Type4_Yes"});
        player.play(5);
        tap({"ScreenStoryPlayer/skip", "mButtonOutView", "mButtonClose"});
        EXPECT_EQ(girl("a10001").awaken, 2);
        EXPECT_EQ(valuesOf("a10001"), values);
    }
    void dress() {
        // This is a copy, as auto drops the reference that girl() returns. With a reference, the
        // comparisons below would set the live record against itself.
        auto before = girl("a10001");
        tap({"Button_Sisetu", "mButtonEquipSlot", "mListScript/mButtonEquip"});
        EXPECT_NE(girl("a10001").equip_ids[0], before.equip_ids[0]);
        // One building was chosen by hand above; the automatic choice must then leave no slot
        // empty. The jewels go the same way below.
        tap({"Button_AutoEquip", "button_Type4_Yes"});
        EXPECT_FALSE(pool.isExistEmptyEquipSlot("a10001"));
        tap({"Button_Vessamor", "Button_Jewel", "mSlotButton", "mItemListScript/mButtonChange"});
        EXPECT_NE(girl("a10001").jewel_ids[0], before.jewel_ids[0]);
        tap({"Button_AutoJewel", "button_Type4_Yes", "Button_Vessamor"});
        EXPECT_EQ(textOf("Text_EquipedJewelNum"), "3");
    }
    // She is reached by the training's own pages, and the camp follows.
    void train() {
        // Three steps back lead from a10001 to a10006, the girl whose level and values are checked
        // at the end.
        tap({"Button_Ikusei", "buttonPrev", "buttonPrev", "buttonPrev"});
        // Holding the icon keeps adding items, so the preview is read only after the hold, when it
        // covers all of them.
        player.hold("mItemCells/mItemIcon", 6);
        Texts values = previewed();
        tap({"mButtonExecution", "mButtonSkip", "mButtonOutView", "mButtonClose"});
        EXPECT_GT(girl("a10006").level, 23);
        EXPECT_EQ(valuesOf("a10006"), values);
    }
    void formTeams() {
        const SoundChannel& voices = MySoundManagerScript::Instance().AttachVoiceSource;
        tap({"Button_UI_Hensei", "mButtonOsusume", "button_Type4_Yes"});
        // The order of the pairs follows the pages: the first tap on mButtonNext leads to the PVP
        // team, the second to the RAID team. Slot 0 lies at x = 960 and slot 4 at x = 1650.
        for (auto [type, slot] : {std::pair(TYPE_PVP, 0), {TYPE_RAID, 4}}) {
            tap({"mButtonNext"});
            player.tapAt({slot == 0 ? 960.f : 1650.f, 540});
            widget<HenseiCharaSelect>("mCharaSelectScript").ChangeSelectChara("a10002");
            // A voice may still be playing from before. Only after silence does a playing voice
            // prove that the decision set it off.
            player.Pilot::waitFor("silence", [&] { return !voices.isPlaying(); });
            player.tap("mButtonDecide");
            player.Pilot::waitFor("her voice", [&] { return voices.isPlaying(); }, 1);
            player.play(0.6);
            EXPECT_EQ(team(type)[slot], "a10002");
        }
        tap({"DialogHensei/mButtonClose"});
    }

    // What has to outlive the program.
    auto state() {
        // Keyed by the girl's id, so the comparison doesn't depend on the order in which the pool
        // lists the girls.
        std::map<std::string, std::tuple<int, Texts, Texts>> girls;
        for (const auto& one : pool.getRoomVessamorDataList())
            girls[one->agent_id] = {one->awaken, one->equip_ids, one->jewel_ids};
        std::vector<int64_t> stock;
        for (int item : {40401, 40101, 11001, 70102, 70103, 70201, 70301, 71201})
            stock.push_back(pool.getItemHaveNum(item));
        // Everything is returned by value, so the result can outlive the program it was taken
        // from. favourite() reads the picture on the home screen, so the player has to be at home
        // when this is called.
        return std::tuple(girls, stock, girl("a10006").level, favourite(), team(TYPE_HOUCHI),
                          team(TYPE_PVP), team(TYPE_RAID));
    }

    // The order of these members matters: player is built on city, pool refers into city, and
    // noRankUps is made by a call on pool. They are destroyed in reverse.
    world::SampleGame city;
    world::SamplePlayer player{city};
    DataPoolManager& pool = city.client.pool;
    std::shared_ptr<const void> noRankUps = pool.holdLevelUps();
};

// The first run changes a girl's awakening, wear, level, teams and favourite by taps, then notes
// the state. The second run opens the same folder, and its state must be equal.
TEST(GrowingWalk, WhatSheDoesInTheCampIsStillSoAfterARestart) {
    TemporaryFolder folder;
    world::SampleGame::forgetEarlierGames();
    std::optional<Mayor> mayor(std::in_place, folder.path(), true);
    mayor->tap({"buttonMenuIn", "ScreenFooter/buttons2"});
    mayor->awaken();
    mayor->expectCampOn("a10001");
    mayor->dress();
    mayor->expectCampOn("a10001");
    mayor->train();
    mayor->expectCampOn("a10006");
    mayor->formTeams();
    mayor->tap({"Button_DispStatus", "DialogVessamorStatus/mButtonClose"});
    mayor->expectCampOn("a10006");
    mayor->tap({"Button_VessamorDetail", "mButtonFavorite", "DialogVessamorDetail/mButtonClose",
                "Button_Home"});
    // The favourite was set on the detail page of a10006, the girl trained last, hence her number
    // in the picture's path.
    EXPECT_THAT(mayor->favourite(), HasSubstr("_0006_"));
    auto state = mayor->state();

    // The first program has to be gone before the earlier games are forgotten and the folder is
    // opened again. Leaving the destruction to emplace() would put it after forgetEarlierGames().
    mayor.reset();
    world::SampleGame::forgetEarlierGames();
    EXPECT_EQ(mayor.emplace(folder.path(), false).state(), state);
}

}  // namespace
