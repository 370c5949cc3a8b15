/*
 * Tells the player why the program can't start or go on, and gives 1 as its result. An exception
 * is logged, its type picks the words, and the overload for plain words then shows them; the lost
 * picture takes that same way.
 */
#include "engine/platform/StartFailure.h"

#include <SDL.h>

#include <cstdio>

#include "engine/core/Log.h"
#include "engine/gfx/Window.h"
#include "engine/io/KeptFile.h"

namespace engine {
namespace {

// Any reason other than Damaged is told as a file that can't be read. The path comes last.
std::string wordsFor(const UnusableFile& file) {
    return text(
        file.why == UnusableFile::Damaged
            ? "大切なファイルが壊れているため、ゲームを始められません。\n"
              "ファイルは、そのまま残してあります。\n"
              "The game can't start, for this file is damaged. It was left as it is."
            : "大切なファイルを読めないため、ゲームを始められません。\n"
              "ほかのユーザーのものになっていないか、ご確認ください。\n"
              "The game can't start, for it can't read this file. Does it belong to another user?",
        "\n\n", file.path);
}

std::string wordsFor(const NoWindow& failure) {
    return text(
        "ゲームの画面を開けません。グラフィックスドライバーをご確認ください。\n"
        "The game can't open its window, which needs a display and OpenGL ES 3.\n\n",
        failure.what());
}

}  // namespace

int tellOfFailedStart(const std::string& words) {
    // The console comes first, so the words are out even if no box can be shown. SDL allows this
    // box before SDL_Init, so an early failure can use it too.
    std::fprintf(stderr, "%s\n", words.c_str());
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "City", words.c_str(), nullptr);
    return 1;
}

// In both tongues, for the system's box may have no Japanese letters.
int tellOfFailedStart(const std::exception& error) {
    logError(error.what());
    // Pointer casts give null for another type, so an unknown error falls through to the general
    // words with its own what().
    if (auto* file = dynamic_cast<const UnusableFile*>(&error))
        return tellOfFailedStart(wordsFor(*file));
    if (auto* window = dynamic_cast<const NoWindow*>(&error))
        return tellOfFailedStart(wordsFor(*window));
    return tellOfFailedStart(
        text("ゲームを始められません。\nThe game can't start.\n\n", error.what()));
}

int tellOfLostPicture() {
    return tellOfFailedStart(
        "グラフィックスドライバーが画面を描けなくなったため、ゲームを終了します。\n"
        "ほかのアプリを閉じてから、もう一度始めてください。\n"
        "The game ends, for the graphics driver draws it no more: it is out of memory, or was "
        "reset. Please close other programs and start again.");
}

}  // namespace engine
