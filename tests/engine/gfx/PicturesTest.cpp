/*
 * Covers pictures from their bytes to sprites. The first tests decode PNG and JPEG, whole, damaged
 * and misleading, and expect either exact pixels or an error with a reason. The others load
 * through Pictures, whose source is a map in memory that counts its reads. Requests end only as
 * frames start, so the fixture's wait() begins frames until one is done. LatePictures stands on
 * top of that: it hands out a sprite of the right size at once and puts the pixels in later.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <SDL_image.h>

#include <atomic>
#include <map>
#include <thread>

#include "engine/core/Log.h"
#include "engine/gfx/LatePictures.h"
#include "engine/gfx/Pictures.h"
#include "engine/gfx/Renderer.h"
#include "engine/gfx/Sprites.h"
#include "engine/gfx/Window.h"
#include "engine/io/Files.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::string picture(int width, int height, uint32_t color) {
    return encodePng(Bitmap(width, height, color));
}

TEST(Bitmap, ComesBackFromAPng) {
    Bitmap bitmap(3, 2);
    // The colours are multiplied by their alpha while a PNG stores them straight. Here a channel
    // is either 0 or equal to the alpha, so its straight value is 0 or 255 and the way back is
    // exact, even for an alpha of 1.
    uint32_t colors[] = {0xff0000ff, 0x80008000, 0, 0x40404040, 0xffffffff, 0x01000001};
    std::copy_n(colors, 6, bitmap.pixels.begin());
    std::string error;
    auto back = decodePicture(encodePng(bitmap), error);
    ASSERT_TRUE(back) << error;
    EXPECT_EQ(back->pixels, bitmap.pixels);
    EXPECT_FALSE(back->isOpaque);
    EXPECT_TRUE(decodePicture(picture(2, 2, 0xff123456), error)->isOpaque);
}

TEST(Bitmap, ReadsAPngWithAPalette) {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 2, 1, 8, SDL_PIXELFORMAT_INDEX8);
    const SDL_Color colors[] = {{255, 0, 0, 255}, {0, 0, 255, 255}};
    SDL_SetPaletteColors(surface->format->palette, colors, 0, 2);
    // One byte a pixel: the first stays at index 0, red, and the second becomes index 1, blue.
    static_cast<uint8_t*>(surface->pixels)[1] = 1;
    std::string bytes(10000, 0), error;
    // The last argument closes the stream. The text keeps its 10000 bytes, so the decoder also has
    // to put up with zeros after the end of the picture.
    IMG_SavePNG_RW(surface, SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size())), 1);
    SDL_FreeSurface(surface);
    auto back = decodePicture(bytes, error);
    ASSERT_TRUE(back) << error;
    EXPECT_THAT(back->pixels, testing::ElementsAre(0xff0000ff, 0xffff0000));
}

TEST(Bitmap, ReadsAGreyPngWithAClearColour) {
    using namespace std::literals;
    // The suffix s keeps the zero bytes, at the first of which a plain literal would end.
    const std::string bytes =
        "\211PNG\r\n\32\n\0\0\0\rIHDR\0\0\0\3\0\0\0\1\10\0\0\0\0>\213Kh\0\0\0\2tRNS\0\0v\223\3158"
        "\0\0\0\14IDATx\332c`p\270\0\0\1T\1\21\374\321\377\0\0\0\0\0IEND\256B`\202"s;
    std::string error;
    auto back = decodePicture(bytes, error);
    ASSERT_TRUE(back) << error;
    // The clear pixel is zero in all channels, as its colour is multiplied by an alpha of 0.
    EXPECT_THAT(back->pixels, ElementsAre(0, 0xff404040, 0xffd0d0d0));
}

// Takes a copy because SDL wants writable pixels. The surface only borrows them, so the bitmap has
// to outlive it.
std::string jpeg(Bitmap bitmap) {
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(bitmap.pixels.data(), bitmap.width, bitmap.height, 32,
                                           bitmap.width * 4, SDL_PIXELFORMAT_RGBA32);
    std::string bytes(100000, 0);
    SDL_RWops* stream = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
    // The 0 keeps the stream open, because its position afterwards tells how many of the bytes
    // were written.
    EXPECT_EQ(IMG_SaveJPG_RW(surface, stream, 0, 95), 0);
    bytes.resize(static_cast<size_t>(SDL_RWtell(stream)));
    SDL_RWclose(stream);
    SDL_FreeSurface(surface);
    return bytes;
}

TEST(Bitmap, ReadsAJpegOnlyWhole) {
    std::string bytes = jpeg(Bitmap(30, 20, 0xff0000ff)), error;
    auto back = decodePicture(bytes, error);
    ASSERT_TRUE(back) << error;
    EXPECT_EQ(back->width, 30);
    EXPECT_EQ(back->height, 20);
    // JPEG loses a little, so the red is only nearly full.
    EXPECT_GT(back->at(15, 10) & 255, 250u);
    EXPECT_TRUE(back->isOpaque);
    // Ten bytes short must give nothing at all, not a picture with its last rows missing.
    EXPECT_FALSE(decodePicture(bytes.substr(0, bytes.size() - 10), error));
}

TEST(Bitmap, RefusesAJpegOfCountlessScans) {
    const std::string whole = *files::read(SOURCE_DIR "/fuzz/seeds/media/progressive.jpg");
    // The last scan starts at the last such marker and runs up to the two bytes that end the file.
    const size_t last = whole.rfind("\xff\xda"), end = whole.size() - 2;
    auto withMore = [&](int scans) {
        // Puts copies of the last scan in front of the end marker, so the file stays well formed
        // but takes longer to decode with each one.
        std::string bytes = whole;
        while (scans--) bytes.insert(end, whole, last, end - last);
        return bytes;
    };
    std::string appended, error;  // by a phone; it may hold the marker by chance
    for (int i = 0; i < 1000; ++i) appended += "\xff\xda\x7f";
    // Five more scans are fine, and markers after the end of the picture don't count as scans.
    EXPECT_TRUE(decodePicture(withMore(5) + appended, error)) << error;
    EXPECT_FALSE(decodePicture(withMore(1000), error));
}

TEST(Bitmap, ReadsAJpegInPrintingColours) {
    using namespace std::literals;
    const std::string evenly(64, 1);
    const std::string bytes =
        "\377\330\377\356\0\16Adobe\0d\0\0\0\0\2\377\333\0C\0"s + evenly + "\377\333\0C"s + evenly +
        "\1\377\300\0\24\10\0\10\0\10\4\1\21\0\2\21\1\3\21\1\4\21\0\377\304\0\25\0\1\1\0\0\0\0"
        "\0\0\0\0\0\0\0\0\0\0\10\12\377\304\0\24\20\1\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\377\304\0"
        "\24\1\1\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\12\377\304\0\24\21\1\0\0\0\0\0\0\0\0\0\0\0\0\0\0"
        "\0\0\377\332\0\16\4\1\0\2\21\3\21\4\0\0\77\0\23\222@\337\251\1\377\331"s;
    std::string error;
    auto back = decodePicture(bytes, error);
    ASSERT_TRUE(back) << error;
    EXPECT_TRUE(back->isOpaque);
    // Red is the lowest byte: c8, 64 and 14, or 200, 100 and 20.
    EXPECT_EQ(back->at(4, 4), 0xff1464c8);  // orange
}

TEST(Bitmap, RefusesWhatIsNoWholePicture) {
    std::string whole = picture(40, 40, 0xff00ff00), huge = whole;
    // A PNG has its size at byte 16, after 8 bytes of signature and 8 that begin the header.
    huge.replace(16, 8, std::string("\x00\x01\x00\x00\x00\x01\x00\x00", 8));  // 65536 x 65536
    // What only the decoder would pass over, so that it finds another size.
    std::string chunkFirst = whole, markFirst = jpeg(Bitmap(8, 8)), texts = whole;
    // Sits between the signature and the header, which has to come first.
    chunkFirst.insert(8, std::string("\0\0\0\10abCd\0\0\0\1\0\0\0\1CRC ", 20));
    markFirst.insert(2, std::string("\xff\xd0\0\4\0\0", 6));
    // Not even a JPEG to the library, which would look on and find a drawing of any size.
    std::string drawing = jpeg(Bitmap(8, 8));
    // The two length bytes say 257, which counts themselves and 255 of text: 27 for the drawing
    // and 228 spaces.
    drawing.insert(2, "\xff\xfe\1\1" + std::string("<svg width='9' height='9'/>").append(228, ' '));
    std::string longScan = drawing, noScan = drawing;
    // Two bytes after the marker is the length of the scan's header, here far beyond the end of
    // the file; below it is 0, less than its own two bytes.
    longScan.replace(drawing.find("\xff\xda") + 2, 2, "\xff\xff");
    noScan.replace(drawing.find("\xff\xda") + 2, 2, std::string(2, '\0'));
    // 33 is where the header ends: 8 bytes of signature and a chunk of 25. Each text is empty, so
    // it is their number that counts.
    for (int i = 0; i < 100; ++i) texts.insert(33, std::string("\0\0\0\0zTXtCRC ", 12));
    struct {
        std::string bytes, reason;
    } cases[] = {{"", "neither"},
                 {"GIF89a", "neither"},
                 {whole.substr(0, 20), "neither"},
                 {whole.substr(0, whole.size() / 2), "damaged"},
                 {std::string(whole).replace(33, 8, "\x7a\1\1\1teXt"), "it has no end"},
                 {huge, "65536 x 65536"},
                 {chunkFirst, "neither"},
                 {markFirst, "neither"},
                 {texts, "too many texts"},
                 {longScan, "neither"},
                 {noScan, "neither"},
                 {"\xff\xd8\xff\xe0", "neither"}};
    for (const auto& [bytes, reason] : cases) {
        std::string error;
        EXPECT_FALSE(decodePicture(bytes, error)) << reason;
        EXPECT_THAT(error, HasSubstr(reason));
    }
}

// The pictures are declared last and so destroyed first, while the map, the counter and the atlas
// they use still exist.
struct PicturesTest : testing::Test {
    Window window{"test", 16, 16, false};
    Renderer renderer;
    std::map<std::string, std::string> files{{"small", picture(8, 8, 0xff0000ff)},
                                             {"large", picture(600, 20, 0xff0000ff)},
                                             {"broken", "nonsense"}};
    // Atomic because the source may be called from another thread than the test's.
    std::atomic<int> reads = 0;
    std::vector<std::string> heard;
    LogListener listener{[this](LogLevel, const std::string& line) { heard.push_back(line); }};
    Pictures::Source read = [this](const std::string& path) -> std::optional<std::string> {
        // Counts misses too. A path that isn't in the map gives an empty optional, unlike a file
        // with useless bytes.
        ++reads;
        auto found = files.find(path);
        if (found == files.end()) return {};
        return found->second;
    };
    Pictures pictures{read, renderer.atlas()};

    using Request = std::shared_ptr<const PictureRequest>;
    // Yields to let the loading get on, then starts a frame, which is when finished requests are
    // handed over. It never returns if the request isn't finished.
    void wait(const Request& request) {
        while (!request->isDone()) {
            std::this_thread::yield();
            pictures.onFrameStart({});
        }
    }
};

TEST_F(PicturesTest, LoadsEachFileOnceWhileItIsHeld) {
    Request first = pictures.load("small"), second = pictures.load("small", {1, 2, 3, 4});
    EXPECT_FALSE(first->isDone());
    wait(first);
    ASSERT_TRUE(first->sprite() && second->sprite());
    // The border belongs to the sprite and the pixels to the file, so two sprites with different
    // borders share one texture.
    EXPECT_EQ(first->sprite()->texture, second->sprite()->texture);
    EXPECT_EQ(first->sprite()->size, (Vec2{8, 8}));
    EXPECT_EQ(second->sprite()->border, (Border{1, 2, 3, 4}));
    EXPECT_TRUE(pictures.load("small")->isDone());
    EXPECT_EQ(pictures.loadNow("small")->texture, first->sprite()->texture);
    EXPECT_EQ(reads, 1);

    // Lets go of the last holders, so the next load has to read the file again.
    first = second = nullptr;
    EXPECT_TRUE(pictures.loadNow("small"));
    EXPECT_EQ(reads, 2);
    Request large = pictures.load("large");
    wait(large);
    EXPECT_EQ(large->sprite()->size, (Vec2{600, 20}));
}

TEST_F(PicturesTest, KeepsNoClearRowsOfALargeOneAndShowsItTheSame) {
    Bitmap layer(600, 600);
    // Rows lie one behind the other, so this fills the 50 whole rows from 100 to 149.
    std::fill(&layer.at(0, 100), &layer.at(0, 150), 0xff0000ff);
    files["layer"] = encodePng(layer);
    SpritePtr sprite = pictures.loadNow("layer");
    // The 50 coloured rows and two more are kept, while the size stays that of the whole picture.
    EXPECT_EQ(sprite->texture->height(), 52);
    EXPECT_EQ(sprite->size, (Vec2{600, 600}));

    RenderTarget target(600, 600);
    Rect all{0, 0, 600, 600};
    drawSprite(renderer.begin({all.center(), all.size(), all}, &target), *sprite, all);
    renderer.finish();
    Bitmap shown = target.read();
    // Rows on both sides of either edge: shifted or stretched rows would show here.
    for (int y : {0, 98, 101, 148, 151, 599}) EXPECT_EQ(shown.at(300, y), layer.at(300, y)) << y;
}

TEST_F(PicturesTest, ALayoutsLargePictureHasItsSizeAtOnceAndItsPixelsLater) {
    files["backdrop"] = picture(600, 400, 0xff0000ff);
    LatePictures late(pictures, read);
    SpritePtr small = late.load("small", {});
    // Small enough for the atlas, so it is complete at once; the texture is the whole page.
    EXPECT_EQ(small->texture->width(), Atlas::kPageSize);
    SpritePtr sprite = late.load("backdrop", {1, 2, 3, 4}), again = late.load("backdrop", {});
    EXPECT_EQ(again->size, (Vec2{600, 400}));
    EXPECT_EQ(sprite->size, (Vec2{600, 400}));
    // Stands in until the pixels arrive; the size is already the real one.
    EXPECT_EQ(sprite->texture->width(), 1);

    // Loading the same path again joins the load under way, and the next frame of the late
    // pictures then changes the sprites already handed out.
    wait(pictures.load("backdrop"));
    late.onFrameStart({});
    EXPECT_EQ(sprite->texture->width(), 600);
    EXPECT_EQ(sprite->border, (Border{1, 2, 3, 4}));
    EXPECT_EQ(again->texture, sprite->texture);
    EXPECT_EQ(late.load("backdrop", {})->texture, sprite->texture);
    EXPECT_EQ(late.load("small", {})->texture, small->texture);
    // Finding out the size and loading the pixels share one read of the large file.
    EXPECT_EQ(reads, 2) << "each file once";

    EXPECT_EQ(late.load("missing", {}), nullptr);
    EXPECT_EQ(late.load("broken", {}), nullptr);
    EXPECT_THAT(heard, ElementsAre(HasSubstr("no such file"), HasSubstr("neither")));
}

TEST_F(PicturesTest, SaysOnceWhatFailsAndTriesAgain) {
    for (int i = 0; i < 2; ++i) {
        Request broken = pictures.load("broken"), missing = pictures.load("missing");
        wait(broken);
        wait(missing);
        EXPECT_EQ(broken->sprite(), nullptr);
        EXPECT_THAT(broken->error(), HasSubstr("neither"));
        EXPECT_THAT(missing->error(), HasSubstr("no such file"));
        EXPECT_EQ(pictures.loadNow("missing"), nullptr);
    }
    // Two paths fail three times or more between them in two rounds, but each is logged once.
    EXPECT_EQ(heard.size(), 2u);
    files["missing"] = files["small"];
    // A failure isn't kept: as soon as the file is there, it loads.
    EXPECT_TRUE(pictures.loadNow("missing"));
}

TEST_F(PicturesTest, SurvivesRequestsThatAreGivenUp) {
    for (int i = 0; i < 200; ++i) {
        // The request is dropped at once. As a frame starts only at every seventh turn, requests
        // are given up at different stages of loading.
        pictures.load("small");
        if (i % 7 == 0) pictures.onFrameStart({});
    }
    Request last = pictures.load("small");
    // Would never return if one of the dropped requests left the path marked as loading.
    wait(last);
    EXPECT_TRUE(last->sprite());
}

}  // namespace
}  // namespace engine
