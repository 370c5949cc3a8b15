/*
 * Tests loading from a plain resource folder, without any bundles or server. Each test writes its
 * files to a temporary folder that the app searches, asks for them by the paths the game uses, and
 * plays frames until the request is done. Covered are the kinds of assets, what comes of missing
 * or unreadable ones, pictures that arrive after their image has changed or gone, and the listing
 * of a source folder.
 */
#include "assets/loading/AssetManager.h"

#include <gmock/gmock.h>

#include <thread>

#include "assets/framework/Orvanta.h"
#include "assets/loading/ResourcesManager.h"
#include "base/addresses/AppDefine.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/gfx/Bitmap.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "shell/text/TextManager.h"

using namespace game;

struct Assets : testing::Test {
    Assets() {
        app.resources.addFolder(folder.path());
        app.layouts.registerWidget<Button>("CustomButton").extends<Button>();
    }

    template <class T>
    T load(const std::string& path) {
        // Requests make progress only while frames are played and this handle is kept; one that is
        // dropped is given up.
        auto request = AssetManager::Asset_LoadAssetAsync<T>(path);
        while (!request->isDone) {
            app.engine.frame(0.01);
            std::this_thread::yield();  // to the threads that load
        }
        return request->asset;
    }

    // Declared before the app, so it is destroyed after it and the files outlast whatever still
    // reads them.
    TemporaryFolder folder;
    engine::App app{{.title = "test", .isVisible = false, .texts = TextManager::forLayout}};
};

TEST_F(Assets, ComeByTheirPaths) {
    engine::files::write(folder / "Images/Map/1.png", engine::encodePng(engine::Bitmap(6, 4, ~0u)));
    // The length is given because the bytes contain zeros, where a string made from the bare
    // literal would end.
    std::string silence(
        "RIFF\x28\0\0\0WAVEfmt "
        "\x10\0\0\0\1\0\1\0\x44\xAC\0\0\x88\x58\1\0\2\0\x10\0data\4\0\0\0\0\0\0\0",
        48);
    engine::files::write(folder / "App/a.wav", silence);
    engine::files::write(folder / "layouts/DialogA.xml",
                         "<Screen use=\"Window\" title=\"NOTICE\"><Label id=\"a\" text=\"CANCEL\"/>"
                         "<Label id=\"b\" text=\"3/10\"/></Screen>");

    auto picture = load<SpritePtr>(AppDefine::getResourceURL_MAPIMAGE(1));
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->size, (Vec2{6, 4}));
    auto sound = load<SoundClipPtr>(AppDefine::GetResourceSoundFilePath("a.wav"));
    ASSERT_TRUE(sound);
    EXPECT_EQ(sound->frameCount(), 2u);
    auto layout = load<TemplatePtr>(AppDefine::GetResourceURL_ScreenAsset("DialogA"));
    ASSERT_TRUE(layout);
    Object& dialog = layout->instantiate(app.engine.root());
    // The app was given TextManager::forLayout, which turns the key CANCEL into its text. "3/10"
    // is no key and stays as written.
    EXPECT_EQ(dialog.findByName("a")->get<Label>()->text(), "キャンセル");
    EXPECT_EQ(dialog.findByName("b")->get<Label>()->text(), "3/10");
    // Nothing here writes this file, so it comes from the resources that the app brings along.
    auto rules = load<TextAsset>(TextManager::instance().LoadRuleTextFilePath());
    ASSERT_TRUE(rules);
    EXPECT_THAT(*rules, testing::StartsWith("利用規約"));
}

TEST_F(Assets, ThatAreMissingComeAsNothing) {
    int complaints = 0;
    // Counts every line that is logged, so the 4 below means one complaint for each missing asset
    // and no more.
    engine::LogListener listener([&](auto, const std::string&) { ++complaints; });
    EXPECT_FALSE(load<SpritePtr>(AppDefine::getResourceURL_MAPIMAGE(2)));
    EXPECT_FALSE(load<SoundClipPtr>(AppDefine::GetResourceSoundFilePath("b.wav")));
    EXPECT_FALSE(load<TemplatePtr>(AppDefine::GetResourceURL_ScreenAsset("DialogB")));
    EXPECT_FALSE(load<TextAsset>(AppDefine::getResourceURL_TextData("Texts/b")));
    EXPECT_EQ(complaints, 4);
    // A request that is dropped gives the load up.
    AssetManager::Asset_LoadAssetAsync<SpritePtr>(AppDefine::getResourceURL_MAPIMAGE(3));
    app.engine.frame(0.01);
}

TEST_F(Assets, LeaveAnImageAsItIsUntilItsPictureIsThere) {
    engine::LogListener silent([](auto, const std::string&) {});
    for (int id : {1, 2}) {
        // Each picture is as large as its number, so the size tells later which one is shown.
        engine::files::write(folder / text("Images/Map/", id, ".png"),
                             engine::encodePng(engine::Bitmap(id, id, ~0u)));
    }
    auto& image = app.engine.root().add("picture").add<Image>();
    // Starts hidden, since a successful load also makes the object visible.
    image.object().setActive(false);
    SpritePtr old = image.sprite = load<SpritePtr>(AppDefine::getResourceURL_MAPIMAGE(1));
    std::string path = AppDefine::getResourceURL_MAPIMAGE(2);
    int shown = 0;
    Bag bag, left;
    // Three loads that must change nothing: the first finds no file, the second is given up with
    // its bag, and the third loses its image before the picture is there. A bag is empty once its
    // loads have ended.
    AssetManager::LoadTexture(AppDefine::getResourceURL_MAPIMAGE(3), &image, bag, [&] { ++shown; });
    AssetManager::LoadTexture(path, &image, left, [&] { ++shown; });
    left.clear();
    auto& gone = app.engine.root().add("gone").add<Image>();
    AssetManager::LoadTexture(path, &gone, bag, [&] { ++shown; });
    gone.object().destroy();
    while (!bag.isEmpty()) app.engine.frame(0.01);
    EXPECT_EQ(image.sprite, old);
    EXPECT_FALSE(image.object().isActive());

    AssetManager::LoadTexture(path, &image, bag, [&] { ++shown; });
    while (!bag.isEmpty()) app.engine.frame(0.01);
    EXPECT_EQ(image.sprite->size, (Vec2{2, 2}));
    EXPECT_TRUE(image.object().isActive());
    // Counted over the whole test, so none of the three loads before has called back either.
    EXPECT_EQ(shown, 1);
}

TEST_F(Assets, ThatShipInsideTellWhyTheyCantBeHad) {
    engine::LogListener silent([](auto, const std::string&) {});
    engine::files::write(folder / "a.txt", "no layout");
    Bag bag;
    // The result is read without a frame played in between: these loads end within start().
    auto text = start(bag, Orvanta::Resources_LoadAsset<TextAsset>("a.txt"))->result().value();
    EXPECT_EQ(*text.asset, "no layout");
    auto errorOf = [&](const char* path) {
        return start(bag, Orvanta::Resources_LoadAsset<TemplatePtr>(path))->result()->failure.error;
    };
    // A file that is there but can't be read as the wanted type is told apart from one that isn't
    // there at all.
    EXPECT_EQ(errorOf("a.txt"), AssetBundleLoadError::NullAssetFound);
    EXPECT_EQ(errorOf("b.txt"), AssetBundleLoadError::NotContained);
}

TEST_F(Assets, AreFoundInTheirSourceFolder) {
    engine::LogListener silent([](auto, const std::string&) {});
    for (const char* file : {"a.png", "a.png.meta", "b/c.wav"})
        engine::files::write(folder / file, "");
    auto& manager = app.engine.root().add("manager").add<ResourcesManager>();
    // Goes down into subfolders and leaves out the .meta files.
    manager.UpdateAssets(folder.path());
    EXPECT_THAT(manager.resourcesassets.filelist,
                testing::ElementsAre(folder / "a.png", folder / "b/c.wav"));
    // A folder that doesn't exist throws, and the path of the earlier success is cleared instead
    // of staying behind.
    EXPECT_ANY_THROW(manager.UpdateAssets(folder / "none"));
    EXPECT_TRUE(manager.resourcesassets.filepath.empty());
}
