// What the player reads: stories, and the lines of the chat.
#include <filesystem>
#include <fstream>

#include "base/settings/LocalPreferences.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "pool/DataPoolManager.h"
#include "Rows.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "social/chat/ScreenChat.h"
#include "story/scenario/ScreenStoryPlayer.h"
#include "story/scenario/StoryFiles.h"
#include "Town.h"

using namespace game;

namespace fuzz {
namespace {

// Decoding pictures and sounds would take all the time.
Routine<> readQuickly(AssetFile& file) {
    if (file.info.type == AssetFileType::Text) co_return co_await readStoryFile(file);
    if (assetPathOf(file).size() % 8) file.picture = App::get().layouts.sprite("icon_star");
}

void leaveMusicOut(const std::string& id, const ScenarioRow&, AdvCommandPtr& command) {
    struct Nothing : AdvCommand {
        void DoCommand(AdvEngine&) override {}
    };
    if (command && id.ends_with("Bgm")) command = std::make_unique<Nothing>();
}

// Most changes make it no scenario, and that is seen without opening a screen.
bool isScenario(const std::string& rows) {
    static const ScenarioCast cast(files::read(FUZZ_DIR "/../world/scenarios/cast.txt").value());
    try {
        if (rows.find("Cast") != rows.npos) ScenarioCast{rows};
        Scenario{rows, cast};
        return true;
    } catch (const ScenarioError&) {
        return false;
    }
}

// She turns every page at once and takes a choice, and skips what is left after some time.
void readScenario(const std::string& rows) {
    static int count = 0;
    Town& town = Town::get();
    if (!isScenario(rows)) return;
    const std::string label = text("fuzz_", ++count),
                      folder = scratch() + "/App/Adventure/Scenario/";
    files::makeFolder(folder);
    std::ofstream(folder + label + ".txt", std::ios::binary) << rows;

    ScreenManager& screens = ScreenManager::Instance();
    const bool isWhole = rows.size() % 128 == 0;  // with its true pictures and music
    int ends = 0, frames = 0;
    Bag hooks;
    screens.AddScreen(ScreenName::Adventure, StoryPlayParams{label, [&] { ++ends; }});
    auto isOver = [&] {
        auto* story = screens.GetScreen<ScreenStoryPlayer>(ScreenName::Adventure);
        if (!story || ends > 0) return screens.CheckDisable(ScreenName::Adventure) && ends > 0;
        AdvEngine& teller = *story->object().find<AdvEngine>();
        teller.files.read = isWhole ? readStoryFile : readQuickly;
        if (!isWhole && frames == 0) teller.customCommands.on(hooks, leaveMusicOut);
        if (++frames % 16 == 0) look();
        if (frames > 60) story->Skip();
        for (int tap = 0; tap < 2; ++tap) teller.page->inputSendMessage();
        auto choices = teller.selection->object().findAll<Button>(true);
        if (teller.selection->isShowing()) choices.at(rows.size() % choices.size())->click();
        return false;
    };
    require(town.playUntil(isOver, 30) && ends == 1, "a story ends once");
    std::filesystem::remove(folder + label + ".txt");
}

// A frame in each row. She looks at all channels while they come.
void readChat(const std::string& frames) {
    static ScreenChat& screen = []() -> ScreenChat& {
        Town::get().open(ScreenName::Chat);
        ChatManager::Instance().Stop();
        return *ScreenManager::Instance().GetScreen<ScreenChat>(ScreenName::Chat);
    }();
    Town& town = Town::get();
    ChatManager& chat = ChatManager::Instance();
    chat.forgetPlayer();
    chat.ChangeRoom(ChatManager::CHAT_CHANNEL_GUILD, "guild");
    for (const std::string& frame : rowsOf(frames)) chat.handle(frame);

    std::vector<std::string> rooms = chat.getParsonalRoomNameAll();
    screen.ChangeChannelPersonal(false);
    screen.object().find<ChatPersonalSelectListScript>()->DataListUpdate(rooms);
    town.player.play(0.25);
    look();
    auto tab = static_cast<CHATCHANNELTAB>(frames.size() % ChatManager::kChannels);
    if (tab != CHATCHANNELTAB::PERSONAL) {
        screen.ChangeTabScreen(tab, false);
    } else if (!rooms.empty()) {
        screen.ChangeChannelPersonal(true);
        chat.ChangeRoom(ChatManager::CHAT_CHANNEL_PERSONAL, rooms.back());
    }
    town.player.play(1.5);
    look();
    for (int channel = 0; channel < ChatManager::kChannels; ++channel)
        chat.checkLatestMessageMarker(channel);
    localPreferences().clear();  // what she has seen
}

// In the file, "|" stands for the separator, and "ME" for her id.
Seeds chatSeeds() {
    Seeds seeds = filesIn(FUZZ_DIR "/seeds/chat");
    for (std::string& seed : seeds) {
        std::ranges::replace(seed, '|', '\0');
        for (size_t at; (at = seed.find("ME")) != seed.npos;)
            seed.replace(at, 2, Town::get().game.client.pool.getPlayerID());
    }
    return seeds;
}

const Target scenarios{
    "scenarios", asRows, readScenario,
    [] { return filesIn(FUZZ_DIR "/seeds/scenarios") + filesIn(FUZZ_DIR "/../world/scenarios"); }};
const Target chat{"chat", asRows, readChat, chatSeeds};

}  // namespace
}  // namespace fuzz
